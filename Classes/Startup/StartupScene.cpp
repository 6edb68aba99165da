#include "Classes/Startup/StartupScene.h"

#include <iterator>
#include <string>

#include "Classes/Startup/StartupLoadingScene.h"
#include "Classes/Startup/TitleScene.h"
#include "Classes/Startup/TransferScene.h"
#include "GameLibs/Android/GameMain.h"
#include "GameLibs/Common/ContentsBanner.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Judgement.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/Core/Sound.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/SimplePopUp.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Director.h"
#include "engine/Http.h"
#include "engine/Log.h"

using namespace engine;
using Next = StartupPage::Next;

namespace {

constexpr float kFullSeconds = 1;  // until the figure is full, unless a request holds it back
constexpr float kFullPercent = 100;
constexpr int kShownErrorCode = 999;

constexpr int kMaskZ = 128;
constexpr float kFadeSeconds = 1;
// The steps from the start of logo or announcement until it fades out.
constexpr int kLogoSteps = 90;
constexpr int kInfoSteps = 150;
constexpr int kSkipSteps = 15;  // after a touch

constexpr float kInfoAboveMiddle = 50;  // on all but the tallest screens
constexpr float kRubyAboveMiddle = 2;
constexpr int kHiddenTouches = 10;  // on the announcement: they call the hidden figure

// One request of the start-up; the requests are sent one after the other.
struct StartupRequest
{
    void (*ask)();
    bool (*check)();            // once a frame: true when the reply has arrived
    float mark = kFullPercent;  // the percentage at which the figure waits
    int timeLimit = 0;          // steps after which the game goes on without a reply; 0: never
};

bool checkDefine()
{
    DefineData& defines = DefineData::getInstance();
    if (!defines.checkRequestData()) return false;
    const bool hasNumbers = defines.find("SERVER_RETURN_CODE_SUCCESS").has_value();
    if (!hasNumbers) {
        warn("/define/index.php must send SERVER_RETURN_CODE_SUCCESS, in field 2 or later");
        showServerNotice(Notice::ConnectError, kShownErrorCode, "");
    }
    return hasNumbers;
}

// Registers an account unless the device has one.
void checkUserData()
{
    log("確認1");
    UserData& user = UserData::getInstance();
    if (user.me.ownId == 0) log("確認2");
    if (!user.baseInit()) user.registUserIDPass();
}

bool checkRegist()
{
    UserData& user = UserData::getInstance();
    if (!user.checkRegistUserIDPass()) return false;
    NoahMyStd::setStartUp(user.me.ownId);
    NoahMyStd::setConnect();
    return true;
}

// Requests the player's settings, and the defines that hold for this player alone.
void selectUserSetting()
{
    UserData::getInstance().settingColumns.select();
    DefineData::getInstance().httpConnectDebug();
}

bool checkUserSetting()
{
    UserData& user = UserData::getInstance();
    const bool hasSettings = user.settingColumns.checkSelect();
    if (!DefineData::getInstance().checkDebugRequestData() || !hasSettings) return false;
    Sound::getInstance().setSwitches({&user.settings.music, &user.settings.effects});
    return true;
}

bool checkContentsBanner()
{
    return ContentsBanner::getInstance().checkAndRequestBannerLoad();
}

constexpr StartupRequest kRequests[] = {
    {.ask = [] { DefineData::getInstance().httpConnect(); }, .check = checkDefine},
    {.ask = checkUserData, .check = checkRegist, .mark = 33},
    {.ask = selectUserSetting, .check = checkUserSetting, .mark = 50},
    // The title can do without its banners.
    {.ask = [] { ContentsBanner::getInstance().loadAfresh(); },
     .check = checkContentsBanner,
     .mark = 80,
     .timeLimit = 20 * kStepsPerSecond},
};

void pushVersionUp()
{
    ObjCMyStd::openURL(HttpConnection::getInstance().updateUrl());
}

}  // namespace

Ref<StartupScene> StartupScene::create()
{
    return make<StartupScene>();
}

StartupScene::StartupScene()
    : ColorLayer(kBlack, 255), _otherDevice(GameData::getInstance().otherDevice)
{
    receiveTouches(priority::kScreen, false);
    receiveBackKey();
    Texture::loadAhead({"trwLogo.png", "rewardFrame.png", "t_Bg.png", "t_Fernandes.png",
                        "t_Logo.png", "t_TouchStart.png", Curtain::kPicture});
    showNowConnect();
    schedule(&StartupScene::mainLoop);
}

void StartupScene::onEnter()
{
    GameData::getInstance().otherDevice = _otherDevice;
    CommonPopUp::getInstance().init();
    Sound::getInstance().setBackgroundMusicVolume(Sound::kVolume);
    Sound::getInstance().setEffectsVolume(Sound::kVolume);
    sendRequest();
}

void StartupScene::backPressed()
{
    ObjCMyStd::makeEndAlertDioalg();
}

// --- Requests to the server

void StartupScene::sendRequest()
{
    _waitedSteps = 0;
    kRequests[_request].ask();
}

void StartupScene::checkRequests()
{
    if (!_figure || takeOverFailure()) return;
    const StartupRequest& request = kRequests[_request];
    if (!request.check()) {
        _figure->controlProgress(request.mark);
        if (request.timeLimit == 0 || ++_waitedSteps < request.timeLimit) return;
        http::cancelAll();  // a request that hangs would hold up all later ones
    }
    if (++_request < std::size(kRequests)) {
        sendRequest();
    } else {
        _step = &StartupScene::waitForFigure;
    }
}

void StartupScene::waitForFigure()
{
    if (_figure->controlProgress(kFullPercent)) initLogo();
}

void StartupScene::showNowConnect()
{
    removeAll();
    _figure = &add(make<SimplePopUp>())->addConnecting();
    _figure->fillTo(kFullPercent, kFullSeconds);
}

// The server link reports a failure in the shared popup, which isn't on the screen yet, so this
// scene shows a popup of its own.
bool StartupScene::takeOverFailure()
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    if (popup.isClosed()) return false;
    const bool isOutdated = popup.isVersionUpShown();
    popup.init();
    removeAll();
    _figure = nullptr;
    if (isOutdated) {
        showVersionUp();
    } else {
        showConnectError();
    }
    return true;
}

void StartupScene::showVersionUp()
{
    SimplePopUp* const popup = add(make<SimplePopUp>());
    popup->addText(popupText("VersionUp"), whiteText(14));
    popup->addButton(generalText("Update"), {this, pushVersionUp});
}

void StartupScene::showConnectError()
{
    SimplePopUp* const popup = add(make<SimplePopUp>());
    popup->addText(CPPMyStd::strReplace(popupText("ConnectError"), "%convert%",
                                        std::to_string(kShownErrorCode)),
                   whiteText(14));
    popup->addButton(generalText("Retry"), {this, [this] { pushRetryButton(); }});
}

void StartupScene::pushRetryButton()
{
    CommonPopUp::getInstance().init();  // another request may have failed meanwhile
    showNowConnect();
    sendRequest();
}

// --- The logo and the announcement

void StartupScene::initLogo()
{
    removeAll();
    _figure = nullptr;
    DatFileUtil::StartupData record = DatFileUtil::readStartupData();
    if (record.firstLaunch != 0) {
        record.firstLaunch = 0;
        DatFileUtil::writeStartupData(record);
        ObjCMyStd::reportFacebookEventFirstAppLaunch();
    }
    if (_otherDevice) {
        initMainLoop();
        return;
    }
    addPicture(*this, "trwLogo.png", middleOf(*this));
    _mask = add(make<ColorLayer>(kBlack, 255), kMaskZ);
    _mask->run(fadeOut(kFadeSeconds));
    _phaseSteps = 0;
    _step = &StartupScene::logo;
}

void StartupScene::logo()
{
    if (hasPhaseEnded(kLogoSteps)) initInfo();
}

void StartupScene::initInfo()
{
    const float raised = isTallScreen() ? 0 : kInfoAboveMiddle;
    Sprite* const frame = addPicture(*this, "rewardFrame.png", middleOf(*this) + Vec{0, raised});
    addAt(*frame, ExLabel::createWithStyle(popupText("StartupAnnounce"), whiteText(14)),
          middleOf(*frame));
    addLabel(*frame, popupText("StartupAnnounceRuby"), whiteText(10),
             middleOf(*frame) + Vec{0, kRubyAboveMiddle});
    _mask->run(fadeOut(kFadeSeconds));
    _phaseSteps = 0;
    _step = &StartupScene::info;
}

void StartupScene::info()
{
    if (hasPhaseEnded(kInfoSteps)) initMainLoop();
}

// Lowers the mask after `steps` steps; returns true once the phase is over.
bool StartupScene::hasPhaseEnded(int steps)
{
    ++_phaseSteps;
    if (_phaseSteps == steps) _mask->run(fadeIn(kFadeSeconds));
    return _phaseSteps > steps && _mask->opacity() == 255;
}

// A touch skips the rest of the announcement, once it is fully readable.
bool StartupScene::touchBegan(const Touch&)
{
    if (_step != &StartupScene::info) return true;
    if (++_infoTouches == kHiddenTouches) showHiddenFigure();
    if (_mask->opacity() == 0) _phaseSteps = std::max(_phaseSteps, kInfoSteps - kSkipSteps);
    return true;
}

void StartupScene::showHiddenFigure()
{
    Sprite* const figure = add(createPicture("hiddenFunctionArdy.png"));
    const float height = figure->size().height / 2;
    figure->setPosition(size().width, height);
    figure->setScale(1, 0);
    figure->run(sequence(moveTo(0.2f, {size().width / 2, height}), wait(0.05f), scaleTo(0.15f, 1)));
}

// --- The title and the transfer

void StartupScene::initMainLoop()
{
    removeAll();
    _step = &StartupScene::runPage;
    changeScene(_otherDevice ? Next::Transfer : Next::Title);
}

void StartupScene::runPage()
{
    const Next next = _page->proc();
    if (next != Next::Stay) changeScene(next);
}

void StartupScene::changeScene(Next next)
{
    if (next == Next::Game) {
        startGame();
        return;
    }
    removeAll();
    add(StartupLoadingScene::prepare());
    _page = next == Next::Transfer ? add(Ref<StartupPage>(make<TransferScene>()))
                                   : add(Ref<StartupPage>(TitleScene::create()));
}

void StartupScene::startGame()
{
    unschedule(&StartupScene::mainLoop);
    director().replace(make<GameMain>(DatFileUtil::readStartupData().opening != 0));
}
