#include "Classes/MainteScene/MainteScene.h"

#include "GameLibs/Android/SceneTable.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/FetchedFiles.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/PopUps/ServerNotices.h"
#include "GameLibs/PopUps/SimplePopUp.h"
#include "GameLibs/PopUps/WebViewWrapper.h"
#include "GameLibs/Widgets/Binary.h"
#include "GameLibs/Widgets/Mascot.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "GameLibs/Widgets/TitleBackground.h"
#include "engine/Http.h"
#include "engine/Log.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr float kPanelLift = 50;   // above the window's middle
constexpr float kFigureDrop = 10;  // below the panel's top
constexpr TextStyle kMessageStyle{12, {90, 110, 180}, kWhite};
constexpr float kTextMargin = 12;  // at least, on both sides of the panel's texts

// As parts of the panel's size.
constexpr Vec kTimePart{0.5f, 0.4f};
constexpr Vec kMessagePart{0.5f, 0.3f};
constexpr Vec kAttentionPart{0.5f, 0.13f};

constexpr Vec kMascotPart{0.5f, 0.13f};  // of the window's size
constexpr float kMascotJumpHeight = 10;
constexpr float kTitleButtonY = 60;
constexpr float kEndButtonDrop = 120;  // below the popup's middle
constexpr float kPageTop = 30;         // leaves room for the page's close button

constexpr int kTimeLimitFrames = 20 * kStepsPerSecond;

const std::string kBannerFolder = "image/UI/";

}  // namespace

Ref<Node> createMainteScene(const std::string& message)
{
    return make<MainteScene>(message);
}

MainteScene::MainteScene(const std::string& message)
{
    receiveBackKey();
    initChildren(message);
    schedule(&MainteScene::mainLoop);
}

void MainteScene::initChildren(const std::string& message)
{
    addTitleBackground(*this, kNightTint);
    _panel = addPicture(*this, "mainteBg.png", middleOf(*this) + Vec{0, kPanelLift});
    addPicture(*_panel, "mainteArdy.png", placeOn(*_panel, pivot::kTop) - Vec{0, kFigureDrop},
               pivot::kTop);
    const auto write = [this](const std::string& text, const TextStyle& style, Vec part) {
        LayoutUtility::fitWidth(
            *addAt(*_panel, ExLabel::createWithStyle(text, style), placeOn(*_panel, part)),
            _panel->size().width - 2 * kTextMargin);
    };
    write(popupText("MainteTime"), kMessageStyle, kTimePart);
    write(CPPMyStd::strReplace(message, "#n", "\n"), kMessageStyle, kMessagePart);
    write(popupText("MainteAttention"), whiteText(12), kAttentionPart);
    _mascot = addJumpingMascot(*this, placeOn(*this, kMascotPart), kMascotJumpHeight);
}

void MainteScene::backPressed()
{
    ObjCMyStd::makeEndAlertDioalg();
}

// --- Banners. After a time limit, those that have arrived are shown.

bool MainteScene::mayWaitLonger()
{
    if (++_waitedFrames < kTimeLimitFrames) return true;
    http::cancelAll();  // a request that hangs would hold up all later ones
    return false;
}

// Asks only after the running game has been destroyed, which would judge the replies as its own.
void MainteScene::createBannerData()
{
    const GameData& game = GameData::getInstance();
    if (game.loading || game.requested.scene != area::kStartup) return;
    _bannerList.ask();
    _step = &MainteScene::checkCreateBannerData;
}

void MainteScene::checkCreateBannerData()
{
    if (!_bannerList.check([this](const Reply& reply) { readBanners(reply); }) && mayWaitLonger())
        return;
    requestDownloadResource();
    _waitedFrames = 0;
    _step = &MainteScene::waitForPictures;
}

void MainteScene::requestDownloadResource()
{
    std::vector<std::string> names;
    for (const MainteBanner& banner : _banners) {
        names.push_back(banner.imageName);
    }
    // A picture that can't be kept is left out.
    _pictures->start(
        "/resource/mainte_download/image/", names,
        [this](const std::string& name, const std::string& picture) {
            if (keepFile(kBannerFolder + name, picture)) _fetched.insert(name);
        },
        Fetcher::Missing::Skip);
}

void MainteScene::readBanners(const Reply& reply)
{
    const std::size_t end = 2 + reply.count(1);
    for (std::size_t i = 2; i < end; ++i) {
        const Row row = reply.list(i, "@");
        if (!isFileName(row.text(0))) continue;
        _banners.push_back(
            {std::string(row.text(0)), std::string(row.text(1)), row.number(2) != 0});
    }
}

void MainteScene::waitForPictures()
{
    if (!_pictures->check() && mayWaitLonger()) return;
    remove(std::exchange(_mascot, nullptr));
    initBanner();
    _step = &MainteScene::checkResultGet;
}

void MainteScene::initBanner()
{
    std::vector<Ref<Sprite>> sprites;
    std::vector<MainteBanner> shown;
    for (const MainteBanner& banner : _banners) {
        if (!_fetched.contains(banner.imageName)) continue;
        const auto sprite = Binary::createSprite(kBannerFolder + banner.imageName, false);
        if (!sprite) continue;
        sprites.push_back(sprite);
        shown.push_back(banner);
    }
    log("<<<< %d : %d >>>>", static_cast<int>(_banners.size() - shown.size()),
        static_cast<int>(_banners.size()));
    if (shown.empty()) {
        initBackTitleButton();
        return;
    }
    const auto tapped = [this, shown](std::size_t index) { bannerTouch(shown[index]); };
    add(make<MainteBanners>(sprites, Call<std::size_t>(this, tapped)));
}

void MainteScene::initBackTitleButton()
{
    const auto look = LayoutUtility::createBaseButtonList({picture::kRow});
    for (const Ref<Node>& picture : {look.normal, look.pressed}) {
        addPicture(*picture, "buttonGameTitle.png", middleOf(*picture));
    }
    add(make<Menu>(priority::kPopup))  // the popup that tells of the end doesn't cover the button
        ->add(LayoutUtility::createPushScaleMenuItem(look, {this, [this] { selectTitle(); }},
                                                     {size().width / 2, kTitleButtonY}));
}

void MainteScene::bannerTouch(const MainteBanner& banner)
{
    if (banner.link.empty()) return;
    if (banner.link == "title") {
        selectTitle();
    } else if (banner.inApp) {
        createWebView(banner.link);
    } else {
        ObjCMyStd::openURL(banner.link);
    }
}

void MainteScene::createWebView(const std::string& address)
{
    const Rect place{0, kPageTop, size().width, size().height - kPageTop};
    _page = add(WebViewWrapper::create(address, place, {}));
}

// --- The end of the maintenance. The server is asked whenever the player comes back to the game.

void MainteScene::mainteResultGet()
{
    GameData& game = GameData::getInstance();
    if (game.foregroundFrame && !_page) {
        game.foregroundFrame = false;
        _result.ask();
    }
}

void MainteScene::checkResultGet()
{
    mainteResultGet();
    _result.check([this](const Reply& reply) {
        if (reply.size() > 1 && reply.number(1) == 0) mainteEndPopCreate();
    });
}

void MainteScene::mainteEndPopCreate()
{
    if (!_panel) return;
    remove(std::exchange(_panel, nullptr));
    SimplePopUp* const popup = add(make<SimplePopUp>());
    popup->setPosition(0, kPanelLift);
    popup->addText(popupText("MainteEnd"), whiteText(12));
    popup->addButton(generalText("Close"), {this, [this] { selectTitle(); }}, kEndButtonDrop);
}

void MainteScene::selectTitle()
{
    transitionTitle();
}
