#include "Classes/Startup/StartupScene.h"

#include "engine/Audio.h"
#include "engine/Java.h"
#include "engine/Menu.h"
#include "engine/Sprite.h"

using namespace engine;

namespace {

constexpr char kFont[] = "FOT-PopJoyStd-B.ttf";
constexpr Color kCaption{43, 43, 43};

// Heights, as parts of the window's.
constexpr float kTitle = 0.74f;
constexpr float kGreeting = 0.62f;
constexpr float kButton = 0.15f;
constexpr float kCount = 0.06f;

constexpr float kSway = 8;     // the title's, in points
constexpr float kThrow = 190;  // how high a stone flies
constexpr int kSpread = 7;     // stones fly this many ways in turn

}  // namespace

Ref<StartupScene> StartupScene::create()
{
    return make<StartupScene>();
}

Ref<Node> StartupScene::scene()
{
    return make<Layer>();
}

void StartupScene::createScene(Node& scene, const Ref<StartupScene>& layer)
{
    scene.add(layer);
}

StartupScene::StartupScene()
{
    receiveBackKey();
    if (Sprite* const sky = add(Sprite::create("t_Bg.png")))
        sky->setPosition(size().width / 2, size().height / 2);
    addTitle();
    addButton();
}

void StartupScene::addTitle()
{
    const float middle = size().width / 2;
    if (Sprite* const title = add(Sprite::create("t_Logo.png"))) {
        title->setPosition(middle, size().height * kTitle);
        title->run(repeatForever(sequence(moveBy(1.5f, {0, kSway}), moveBy(1.5f, {0, -kSway}))));
    }
    Label* const greeting = add(make<Label>("魔王たちの眠る大陸へようこそ", kFont, 16));
    greeting->setPosition(middle, size().height * kGreeting);
    greeting->run(fadeIn(1));
}

void StartupScene::addButton()
{
    const float middle = size().width / 2;
    Menu* const menu = add(make<Menu>());
    MenuItem* const button = menu->add(
        MenuItem::create({"button.png", "buttonPush.png"}, {this, [this] { throwStone(); }}));
    button->setPosition(middle, size().height * kButton);
    Label* const caption = button->add(make<Label>("はじめる", kFont, 18));
    caption->setColor(kCaption);
    caption->setPosition(button->size().width / 2, button->size().height / 2);

    _count = add(make<Label>("魔王石 0個", kFont, 14, Align::Center));
    _count->setPosition(middle, size().height * kCount);
}

void StartupScene::onEnter()
{
    audio().playMusic("bgm01_1.m4a", true);
}

// A stone jumps out of the button and falls off the screen.
void StartupScene::throwStone()
{
    audio().playEffect("se01.wav");
    _count->setText("魔王石 " + std::to_string(++_stones) + "個");

    Sprite* const stone = add(Sprite::create("iconStone.png"));
    if (!stone) return;
    const Vec start{size().width / 2, size().height * kButton};
    const float way = static_cast<float>(_stones * 3 % kSpread - kSpread / 2) * 40;
    stone->setPosition(start);
    stone->run(sequence(together(jumpBy(1.2f, {way, -start.y - stone->size().height}, kThrow),
                                 rotateBy(1.2f, way * 3)),
                        removeSelf()));
}

void StartupScene::backPressed()
{
    java::Class("jp/ne/tarnwick/googleplay_velnor/Velnor", "JniError: objCMyStdJni_")
        .call("makeEndAlertDialog");
}
