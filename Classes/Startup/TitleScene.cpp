#include "Classes/Startup/TitleScene.h"

#include "Classes/Startup/TitleAnime.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/UserData/UserAdventure.h"
#include "GameLibs/View/Sound.h"
#include "GameLibs/Widgets/LayoutUtility.h"
#include "engine/Sprite.h"

using namespace engine;

namespace {

constexpr int kQuestionZ = 127;

void popIn(Node& node)
{
    node.setScale(0.5f);
    node.run(scaleTo(0.1f, 1));
}

}  // namespace

// Whether an adventure that was broken off goes on. Nothing behind it can be touched.
class TitleScene::ReturnBattleCheck : public ColorLayer
{
public:
    enum class Answer { None, Yes, No };

    ReturnBattleCheck();

    Answer answer() const { return _answer; }
    bool touchBegan(const Touch&) override { return true; }

private:
    void addButton(Menu& menu, const char* caption, float height, Answer answer);

    Answer _answer = Answer::None;
};

TitleScene::ReturnBattleCheck::ReturnBattleCheck() : ColorLayer(kBlack, 128)
{
    constexpr float kRaised = 32;  // above the middle
    constexpr float kYes = 132;    // below the frame's middle
    constexpr float kNo = 202;
    receiveTouches(priority::kPopup, true);
    const Vec place{size().width / 2, size().height / 2 + kRaised};
    if (Sprite* const frame = add(Sprite::create("popupBg.png"))) {
        frame->setPosition(place);
        frame->add(ExLabel::create(popupText("ReturnBattleCheck"), whiteText(11)))
            ->setPosition(frame->size().width / 2, frame->size().height / 2);
        popIn(*frame);
    }
    Menu* const menu = add(make<Menu>(priority::kMenuOnPopup));
    addButton(*menu, "Yes", place.y - kYes, Answer::Yes);
    addButton(*menu, "No", place.y - kNo, Answer::No);
}

void TitleScene::ReturnBattleCheck::addButton(Menu& menu, const char* caption, float height,
                                              Answer answer)
{
    popIn(*menu.add(LayoutUtility::createPushScaleMenuItem(
        {"cellBg.png", generalText(caption)}, {this, [this, answer] { _answer = answer; }},
        {size().width / 2, height})));
}

// --- The title

TitleScene::TitleScene()
    : _title(add(make<TitleAnime>())), _adventureInterrupted(DatFileUtil::isAdventureRunning())
{
    NoahMyStd::showBanner();
    Sound::getInstance().playBackgroundMusic("bgm01_1.m4a", true);
}

StartupPage::Next TitleScene::proc()
{
    if (_question) return answered();
    const Next next = _title->proc();
    if (next != Next::Game) return next;
    CPPMyStd::deleteFile("38.dat");  // the battle's speed-up
    if (!_adventureInterrupted) return start();
    Sound::getInstance().playEffect("se03.wav");
    _question = _title->add(make<ReturnBattleCheck>(), kQuestionZ);
    return Next::Stay;
}

// The game itself finds the adventure again, if it is still there.
StartupPage::Next TitleScene::answered()
{
    const auto answer = _question->answer();
    if (answer == ReturnBattleCheck::Answer::None) return Next::Stay;
    if (answer == ReturnBattleCheck::Answer::No) UserAdventure::allDeleteAdventure();
    _title->remove(std::exchange(_question, nullptr));
    return start();
}

StartupPage::Next TitleScene::start()
{
    Sound::getInstance().playEffect("se42.wav");
    return Next::Game;
}
