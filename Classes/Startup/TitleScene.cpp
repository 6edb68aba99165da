#include "Classes/Startup/TitleScene.h"

#include "Classes/Startup/TitleAnime.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/Core/Sound.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/PopUps/SimplePopUp.h"
#include "GameLibs/UserData/UserAdventure.h"
#include "GameLibs/Widgets/SceneMask.h"

using namespace engine;

namespace {

constexpr int kQuestionZ = 127;
constexpr std::uint8_t kDarkness = 128;
constexpr float kFrameLift = 32;
constexpr float kYesDrop = 132;  // below the frame's middle
constexpr float kNoDrop = 202;

}  // namespace

TitleScene::TitleScene() : _title(add(make<TitleAnime>()))
{
    NoahMyStd::showBanner();
    Sound::getInstance().playBackgroundMusic(music::kTitle, true);
}

StartupPage::Next TitleScene::proc()
{
    if (_question) return _next;
    const Next next = _title->proc();
    if (next != Next::Game) return next;
    CPPMyStd::deleteFile(savedFile::kSpeedUp);
    if (DatFileUtil::isAdventureRunning()) {
        viewPopup();
    } else {
        start();
    }
    return _next;
}

// Asks whether to resume an interrupted adventure. The start-up load finds the run if it is still
// saved.
void TitleScene::viewPopup()
{
    playSound(sound::kPress);
    _question = _title->add(createSceneMask(size(), kDarkness), kQuestionZ);
    SimplePopUp* const popup = _question->add(make<SimplePopUp>());
    popup->setPosition(0, kFrameLift);
    popup->addText(popupText("ReturnBattleCheck"), whiteText(11));
    popup->addButton(generalText("Yes"), {this, [this] { start(); }}, kYesDrop);
    popup->addButton(generalText("No"), {this, [this] { pushNo(); }}, kNoDrop);
    popup->popIn();
}

void TitleScene::pushNo()
{
    if (_next != Next::Stay) return;  // another finger has just pressed Yes
    UserAdventure::allDeleteAdventure();
    start();
}

void TitleScene::start()
{
    playSound(sound::kGameStart);
    _next = Next::Game;
}
