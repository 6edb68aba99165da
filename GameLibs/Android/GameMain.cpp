#include "GameLibs/Android/GameMain.h"

#include <utility>

#include "GameLibs/Android/SceneTable.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/Core/Sound.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Frame/Header.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// Each question to a script that hangs may keep a process of the server busy for long.
constexpr int kStepsUntilTimeIsAsked = 60 * kStepsPerSecond;

Place firstPlace(bool withOpening)
{
    const UserData& user = UserData::getInstance();
    const std::pair<bool, Place> places[] = {
        {DatFileUtil::isAdventureRunning(), place::kBattle},
        {withOpening, place::kOpening},
        {user.tutorial.tutorialNum == TutorialData::Naming, place::kInputName},
        {isLoginStampDue(user.me, user.tutorial), place::kStamp},
    };
    for (const auto& [wanted, place] : places) {
        if (wanted) return place;
    }
    return place::kHome;
}

// Sends the push id, with which the server can reach the phone.
void sendPushId()
{
    sendUnawaited({.path = "/user_setting/set_push_reg_id.php",
                   .tag = "setPushRegID",
                   .reply = Content::none(),
                   .fields = "&reg_id=" + CPPMyStd::urlEncode(ObjCMyStd::getPushRegID()),
                   .dispensable = true});
}

}  // namespace

GameMain::GameMain(bool withOpening)
    : _withOpening(withOpening), _popups(*this, {this, transitionTitle})
{
    receiveBackKey();
    add(Ref<Sound>(&Sound::getInstance()));
    _loadingScreen = add(createLoadingScreen({this, [this] { mainInit(); }}));
    GameData::getInstance().loading = true;
    schedule(&GameMain::updateGame);
}

GameMain::~GameMain()
{
    removeAll();  // first: the loading screen stops the loader's thread, which uses the tables
    _scenes = nullptr;
    Header::delInstance();
    UserData::delInstance();
    MasterData::delInstance();
    GameData::delInstance();
}

void GameMain::backPressed()
{
    ObjCMyStd::makeEndAlertDioalg();
}

// --- After the start-up load

void GameMain::mainInit()
{
    remove(std::exchange(_loadingScreen, nullptr));
    GameData& game = GameData::getInstance();
    game.loading = false;
    addPicture(*this, "mainBackground.png", {}, pivot::kBottomLeft);

    const Place first = firstPlace(_withOpening);
    _scenes = std::make_unique<SceneSwitch>(*this);
    _scenes->open(first);

    sendPushId();
    if (first != place::kBattle) Sound::getInstance().playBackgroundMusic(music::kHome, true);
}

// --- Once a frame

void GameMain::updateGame()
{
    if (_scenes) mainLoop();
    _popups.update();
    _bonus->proc();
}

void GameMain::mainLoop()
{
    GameData& game = GameData::getInstance();
    _UserBaseData& me = UserData::getInstance().me;
    updateServerTime();
    _purchase.update();
    UserData::getInstance().adventure.checkRunCosts();
    if (me.actionPoints < me.actionPointMax && game.knowsServerTime())
        checkActpt(me, game.getSystemTime());
    updateHeader();
    updateFooter();
    _scenes->procScene();
    if (_footer) _footer->proc();
    _scenes->procStage();
    _scenes->update();
    game.foregroundFrame = false;
}

// Takes the server's time when it comes. Until one has come no action point recovers, so a lost
// reply is asked for again.
void GameMain::updateServerTime()
{
    GameData& game = GameData::getInstance();
    const bool isLost = game.checkServerTimeRequestData() && !game.knowsServerTime();
    _stepsWithoutTime = isLost ? _stepsWithoutTime + 1 : 0;
    if (_stepsWithoutTime == kStepsUntilTimeIsAsked) game.getServerTime();
}

void GameMain::updateHeader()
{
    Header& header = Header::getInstance();
    const bool wanted = !GameData::getInstance().isHeaderHidden();
    if (wanted && !header.parent()) add(Ref<Header>(&header));
    if (!wanted) header.removeFromParent(false);
    if (wanted) header.proc();
}

void GameMain::updateFooter()
{
    const bool wanted = !GameData::getInstance().isFooterHidden();
    if (wanted && !_footer) _footer = add(make<Footer>());
    if (!wanted && _footer) remove(std::exchange(_footer, nullptr));
}
