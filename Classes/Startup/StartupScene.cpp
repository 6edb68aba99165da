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
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "engine/Director.h"
#include "engine/Http.h"
#include "engine/Sprite.h"

using namespace engine;
using Next = StartupPage::Next;

namespace {

constexpr float kVolume = 0.8f;  // of music and effects

constexpr float kFullSeconds = 1;  // until the figure is full, if nothing holds it back
constexpr float kFull = 100;
constexpr int kErrorCode = 999;

constexpr int kMaskZ = 128;
constexpr float kFadeSeconds = 1;
// Steps until the mask falls again.
constexpr int kLogoSteps = 90;
constexpr int kInfoSteps = 150;
constexpr int kSkipSteps = 15;  // after a touch

constexpr float kInfoAboveMiddle = 50;  // on all but the tallest screens
constexpr float kRubyAboveMiddle = 2;
constexpr int kHiddenTouches = 10;

// One request of the start-up; the requests are sent one after the other.
struct Question
{
    void (*ask)();
    bool (*check)();     // once a frame: true when the reply has arrived
    float mark = kFull;  // how far the figure fills until then
    int patience = 0;    // steps after which the game goes on without a reply; 0: never
};

bool checkDefine()
{
    DefineData& defines = DefineData::getInstance();
    if (!defines.checkRequestData()) return false;
    const bool hasNumbers = defines.find("SERVER_RETURN_CODE_SUCCESS").has_value();
    if (!hasNumbers) give(Notice::ConnectError, kErrorCode, "");
    return hasNumbers;
}

// Registers an account unless the device has one.
void checkUserData()
{
    UserData& user = UserData::getInstance();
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
    const bool hasSettings = UserData::getInstance().settingColumns.checkSelect();
    return DefineData::getInstance().checkDebugRequestData() && hasSettings;
}

bool checkContentsBanner()
{
    return ContentsBanner::getInstance().checkAndRequestBannerLoad();
}

constexpr Question kQuestions[] = {
    {.ask = [] { DefineData::getInstance().httpConnect(); }, .check = checkDefine},
    {.ask = checkUserData, .check = checkRegist, .mark = 33},
    {.ask = selectUserSetting, .check = checkUserSetting, .mark = 50},
    // The title can do without its banners.
    {.ask = [] { ContentsBanner::getInstance().loadAfresh(); },
     .check = checkContentsBanner,
     .mark = 80,
     .patience = 20 * kStepsPerSecond},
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

Ref<Node> StartupScene::scene()
{
    return make<Layer>();
}

void StartupScene::createScene(Node& scene, const Ref<StartupScene>& layer)
{
    scene.add(layer);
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
    Sound::getInstance().setBackgroundMusicVolume(kVolume);
    Sound::getInstance().setEffectsVolume(kVolume);
    ask();
}

void StartupScene::backPressed()
{
    ObjCMyStd::makeEndAlertDioalg();
}

// --- Requests to the server

void StartupScene::ask()
{
    _waited = 0;
    kQuestions[_question].ask();
}

void StartupScene::askServer()
{
    if (!_figure || takeOverFailure()) return;
    const Question& question = kQuestions[_question];
    if (!question.check()) {
        _figure->controlProgress(question.mark);
        if (question.patience == 0 || ++_waited < question.patience) return;
        http::cancelAll();  // what hangs would hold up all that comes after it
    }
    if (++_question < std::size(kQuestions)) {
        ask();
    } else {
        _step = &StartupScene::waitForFigure;
    }
}

void StartupScene::waitForFigure()
{
    if (_figure->controlProgress(kFull)) initLogo();
}

void StartupScene::showNowConnect()
{
    removeAll();
    _figure = &add(make<SimplePopUp>())->addConnecting();
    _figure->fillTo(kFull, kFullSeconds);
}

// The server link reports a failure in the shared popup, which isn't on the screen yet, so this
// scene shows a popup of its own.
bool StartupScene::takeOverFailure()
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    if (popup.state() == CommonPopUp::Closed) return false;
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
    popup->addText(
        CPPMyStd::strReplace(popupText("ConnectError"), "%convert%", std::to_string(kErrorCode)),
        whiteText(14));
    popup->addButton(generalText("Retry"), {this, [this] { pushRetryButton(); }});
}

void StartupScene::pushRetryButton()
{
    CommonPopUp::getInstance().init();  // another question may have failed meanwhile
    showNowConnect();
    ask();
}

// --- What is shown before the title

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
    if (Sprite* const logo = add(Sprite::create("trwLogo.png")))
        logo->setPosition(size().width / 2, size().height / 2);
    _mask = add(make<ColorLayer>(kBlack, 255), kMaskZ);
    _mask->run(fadeOut(kFadeSeconds));
    _phase = 0;
    _step = &StartupScene::logo;
}

void StartupScene::logo()
{
    if (hasPhaseEnded(kLogoSteps)) initInfo();
}

void StartupScene::initInfo()
{
    const float raised = GameData::getInstance().screenKind == 0 ? 0 : kInfoAboveMiddle;
    if (Sprite* const frame = add(Sprite::create("rewardFrame.png"))) {
        frame->setPosition(size().width / 2, size().height / 2 + raised);
        const Vec middle{frame->size().width / 2, frame->size().height / 2};
        frame->add(ExLabel::createWithStyle(popupText("StartupAnnounce"), whiteText(14)))
            ->setPosition(middle);
        frame->add(ExLabel::create(popupText("StartupAnnounceRuby"), whiteText(10)))
            ->setPosition(middle + Vec{0, kRubyAboveMiddle});
    }
    _mask->run(fadeOut(kFadeSeconds));
    _phase = 0;
    _step = &StartupScene::info;
}

void StartupScene::info()
{
    if (hasPhaseEnded(kInfoSteps)) initMainLoop();
}

// Lowers the mask after `steps` steps; returns true once the phase is over.
bool StartupScene::hasPhaseEnded(int steps)
{
    ++_phase;
    if (_phase == steps) _mask->run(fadeIn(kFadeSeconds));
    return _phase > steps && _mask->opacity() == 255;
}

// A touch skips the rest of the announcement, once it is fully readable.
bool StartupScene::touchBegan(const Touch&)
{
    if (_step != &StartupScene::info) return true;
    if (++_infoTouches == kHiddenTouches) showHiddenFigure();
    if (_mask->opacity() == 0) _phase = std::max(_phase, kInfoSteps - kSkipSteps);
    return true;
}

void StartupScene::showHiddenFigure()
{
    Sprite* const figure = add(Sprite::create("hiddenFunctionArdy.png"));
    if (!figure) return;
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
    if (next != Next::Stay && next != _current) changeScene(next);
}

void StartupScene::changeScene(Next next)
{
    if (next == Next::Game) {
        startGame();
        return;
    }
    removeAll();
    add(StartupLoadingScene::prepare());
    _current = next;
    _page = next == Next::Transfer ? add(Ref<StartupPage>(make<TransferScene>()))
                                   : add(Ref<StartupPage>(TitleScene::create()));
}

void StartupScene::startGame()
{
    unschedule(&StartupScene::mainLoop);
    director().replace(make<GameMain>(DatFileUtil::readStartupData().opening != 0));
}
