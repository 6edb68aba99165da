#include "Classes/Startup/StartupScene.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/View/CommonPopUp.h"
#include "GameLibs/View/Connecting.h"
#include "GameLibs/View/Sound.h"
#include "GameLibs/Widgets/LayoutUtility.h"
#include "engine/Director.h"
#include "engine/Menu.h"
#include "engine/Sprite.h"

using namespace engine;

namespace {

// Heights, as parts of the window's.
constexpr float kTitle = 0.74f;
constexpr float kGreeting = 0.62f;
constexpr float kTimeButton = 0.26f;
constexpr float kStartButton = 0.15f;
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

StartupScene::StartupScene() : _popups(*this, {this, [] { director().replace(create()); }})
{
    receiveBackKey();
    if (Sprite* const sky = add(Sprite::create("t_Bg.png")))
        sky->setPosition(size().width / 2, size().height / 2);
    add(Ref<Sound>(&Sound::getInstance()));
    addTitle();
    addButtons();
    schedule(&StartupScene::step);
}

void StartupScene::addTitle()
{
    const float middle = size().width / 2;
    if (Sprite* const title = add(Sprite::create("t_Logo.png"))) {
        title->setPosition(middle, size().height * kTitle);
        title->run(repeatForever(sequence(moveBy(1.5f, {0, kSway}), moveBy(1.5f, {0, -kSway}))));
    }
    ExLabel* const greeting =
        add(ExLabel::create("魔王たちの眠る大陸へようこそ", whiteText(16)));
    greeting->setPosition(middle, size().height * kGreeting);
    greeting->run(fadeIn(1));
}

void StartupScene::addButtons()
{
    const float middle = size().width / 2;
    Menu* const menu = add(make<Menu>());
    const auto addButton = [&](const char* caption, float height, void (StartupScene::*press)()) {
        menu->add(LayoutUtility::createPushScaleMenuItem(
            {"button.png", caption, whiteText(18)}, {this, [this, press] { (this->*press)(); }},
            {middle, size().height * height}));
    };
    addButton("今の時刻", kTimeButton, &StartupScene::askTime);
    addButton("はじめる", kStartButton, &StartupScene::throwStone);

    _count = add(ExLabel::create("魔王石 0個", yellowText(14)));
    _count->setPosition(middle, size().height * kCount);
}

void StartupScene::onEnter()
{
    Sound::getInstance().playBackgroundMusic("bgm01_1.m4a", true);
}

// A stone jumps out of the button and falls off the screen.
void StartupScene::throwStone()
{
    Sound::getInstance().playEffect("se01.wav");
    _count->setString("魔王石 " + std::to_string(++_stones) + "個");

    Sprite* const stone = add(Sprite::create("iconStone.png"));
    if (!stone) return;
    const Vec start{size().width / 2, size().height * kStartButton};
    const float way = static_cast<float>(_stones * 3 % kSpread - kSpread / 2) * 40;
    stone->setPosition(start);
    stone->run(sequence(together(jumpBy(1.2f, {way, -start.y - stone->size().height}, kThrow),
                                 rotateBy(1.2f, way * 3)),
                        removeSelf()));
}

void StartupScene::askTime()
{
    Sound::getInstance().playEffect("se01.wav");
    GameData& game = GameData::getInstance();
    game.getServerTime();
    connecting(this).until([&game] { return game.checkServerTimeRequestData(); }).then([this] {
        showTime();
    });
}

void StartupScene::showTime()
{
    const std::time_t now = GameData::getInstance().getSystemTime();
    CommonPopUp::getInstance().createMessage("サーバーの時刻\n\n" + CPPMyStd::unixTimeToDate(now),
                                             {PopUpButton::Close}, whiteText(14));
}

void StartupScene::step()
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    if (popup.pressed() == PopUpButton::Close) popup.setFlag(CommonPopUp::Handled);
    _popups.update();
}

void StartupScene::backPressed()
{
    ObjCMyStd::makeEndAlertDioalg();
}
