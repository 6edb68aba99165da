#include "Classes/MainteScene/MainteScene.h"

#include "GameLibs/Android/SceneTable.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/PopUps/ServerNotices.h"
#include "GameLibs/PopUps/SimplePopUp.h"
#include "GameLibs/PopUps/WebViewWrapper.h"
#include "GameLibs/Widgets/Binary.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/LayoutUtility.h"
#include "engine/Director.h"
#include "engine/Http.h"
#include "engine/Sprite.h"

using namespace engine;

namespace {

constexpr Color kNight{64, 64, 64};
constexpr float kPanelAboveMiddle = 50;
constexpr float kFigureFromTop = 10;  // of the panel
constexpr TextStyle kMessage{12, {90, 110, 180}, kWhite};

// Heights on the panel, as parts of its own.
constexpr float kTime = 0.4f;
constexpr float kText = 0.3f;
constexpr float kAttention = 0.13f;

constexpr float kJumper = 0.13f;  // part of the window's height
constexpr float kTitleButton = 60;
constexpr float kEndButtonBelow = 120;  // the popup's middle
constexpr float kPageTop = 30;          // there is the cross that closes it

constexpr int kPatience = 20 * kStepsPerSecond;

const std::string kFolder = "image/UI/";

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
    const auto [width, height] = size();
    if (Sprite* const sky = add(Sprite::create("t_Bg.png"))) {
        sky->setAnchor(0, 0);
        sky->setColor(kNight);
    }
    _panel = add(make<Sprite>(Texture::load("mainteBg.png")));
    _panel->setPosition(width / 2, height / 2 + kPanelAboveMiddle);
    const auto [panelWidth, panelHeight] = _panel->size();
    if (Sprite* const figure = _panel->add(Sprite::create("mainteArdy.png"))) {
        figure->setAnchor(0.5f, 1);
        figure->setPosition(panelWidth / 2, panelHeight - kFigureFromTop);
    }
    const auto write = [&](const std::string& text, const TextStyle& style, float part) {
        _panel->add(ExLabel::createWithStyle(text, style))
            ->setPosition(panelWidth / 2, panelHeight * part);
    };
    write(popupText("MainteTime"), kMessage, kTime);
    write(CPPMyStd::strReplace(message, "#n", "\n"), kMessage, kText);
    write(popupText("MainteAttention"), whiteText(12), kAttention);

    _jumper = add(make<Sprite>(Texture::load("connectFernandes.png")));
    _jumper->setPosition(width / 2, height * kJumper);
    _jumper->run(repeatForever(jumpBy(1, {}, 10)));
}

void MainteScene::backPressed()
{
    ObjCMyStd::makeEndAlertDioalg();
}

// --- Banners. After a time limit, those that have arrived are shown.

bool MainteScene::isPatient()
{
    if (++_waited < kPatience) return true;
    http::cancelAll();  // what hangs would hold up all that comes after it
    return false;
}

// Waits until the running game has left: it would take the replies for its own.
void MainteScene::createBannerData()
{
    if (GameData::getInstance().requested.scene != area::kStartup) return;
    _list.ask();
    _step = &MainteScene::checkCreateBannerData;
}

void MainteScene::checkCreateBannerData()
{
    if (!_list.check([this](const Reply& reply) { readBanners(reply); }) && isPatient()) return;
    std::vector<std::string> names;
    for (const MainteBanner& banner : _banners) {
        names.push_back(banner.imageName);
    }
    // A picture that can't be kept is left out.
    _pictures->start(
        "/resource/mainte_download/image/", names,
        [this](const std::string& name, const std::string& picture) {
            if (keepFile(kFolder + name, picture)) _fetched.insert(name);
        },
        Fetcher::Missing::Skip);
    _waited = 0;
    _step = &MainteScene::waitForPictures;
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
    if (!_pictures->check() && isPatient()) return;
    remove(std::exchange(_jumper, nullptr));
    initBanner();
    _step = &MainteScene::checkResultGet;
}

void MainteScene::initBanner()
{
    std::vector<Ref<Sprite>> sprites;
    std::vector<MainteBanner> shown;
    for (const MainteBanner& banner : _banners) {
        if (!_fetched.contains(banner.imageName)) continue;
        const auto sprite = Binary::createSprite(kFolder + banner.imageName, false);
        if (!sprite) continue;
        sprites.push_back(sprite);
        shown.push_back(banner);
    }
    if (shown.empty()) {
        initBackTitleButton();
        return;
    }
    const auto tapped = [this, shown](std::size_t index) { bannerTouch(shown[index]); };
    _carousel = add(make<MainteBanners>(sprites, Call<std::size_t>(this, tapped)));
}

void MainteScene::initBackTitleButton()
{
    const auto look = LayoutUtility::createBaseButtonList({"cellBg.png"});
    for (const Ref<Node>& picture : {look.normal, look.pressed}) {
        if (!picture) continue;
        if (Sprite* const text = picture->add(Sprite::create("buttonGameTitle.png")))
            text->setPosition(picture->size().width / 2, picture->size().height / 2);
    }
    add(make<Menu>())
        ->add(LayoutUtility::createPushScaleMenuItem(look, {this, [this] { selectTitle(); }},
                                                     {size().width / 2, kTitleButton}));
}

void MainteScene::bannerTouch(const MainteBanner& banner)
{
    if (banner.link.empty()) return;
    if (banner.link == "title") {
        selectTitle();
    } else if (banner.inApp) {
        const Rect place{0, kPageTop, size().width, size().height - kPageTop};
        _page = add(WebViewWrapper::create(banner.link, place, {}));
    } else {
        ObjCMyStd::openURL(banner.link);
    }
}

// --- The end. The server is asked whenever the player comes back to the game.

void MainteScene::checkResultGet()
{
    GameData& game = GameData::getInstance();
    if (game.returned && !_page) {
        game.returned = false;
        _result.ask();
    }
    _result.check([this](const Reply& reply) {
        if (reply.size() > 1 && reply.number(1) == 0) mainteEndPopCreate();
    });
}

void MainteScene::mainteEndPopCreate()
{
    if (!_panel) return;
    remove(std::exchange(_panel, nullptr));
    if (_carousel) _carousel->ignoreTouches();
    SimplePopUp* const popup = add(make<SimplePopUp>());
    popup->setPosition(0, kPanelAboveMiddle);
    popup->addText(popupText("MainteEnd"), whiteText(12));
    popup->addButton(generalText("Close"), {this, [this] { selectTitle(); }}, kEndButtonBelow);
}

void MainteScene::selectTitle()
{
    director().replace(createTitle());
}
