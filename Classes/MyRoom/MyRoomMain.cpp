#include "Classes/MyRoom/MyRoomMain.h"

#include <utility>

#include "Classes/MyRoom/CampaignBanners.h"
#include "Classes/MyRoom/HomePopups.h"
#include "Classes/MyRoom/NewNotices.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/Core/Sound.h"
#include "GameLibs/Pictures/IconEnhance.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/WebViewWrapper.h"
#include "GameLibs/Stage/PartyScenes.h"
#include "GameLibs/Widgets/AlterationSine.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/LayoutUtility.h"
#include "GameLibs/Widgets/TakeTurns.h"
#include "engine/Log.h"

using namespace engine;

namespace {

constexpr int kHomeButton = 1;  // of the footer
constexpr int kEventTexts = 2;  // kind of the settings' texts
enum CampaignScreen { kBanners = 1, kPages = 6 };

// Where the buttons lead.
constexpr GameData::Place kNotices{5, 3};
constexpr GameData::Place kMail{5, 6};
constexpr GameData::Place kUnions{5, 11};
constexpr GameData::Place kSlot{5, 28};
constexpr GameData::Place kPanelMissions{5, 51};
constexpr GameData::Place kEvents{1, 2};
constexpr GameData::Place kMonsterMenu{3, 1};
constexpr GameData::Place kParty{3, 2};
constexpr GameData::Place kMonstersQuest{6, 24};

// What the console says when one of them is pressed.
constexpr struct
{
    GameData::Place goal;
    const char* said;
} kPressed[] = {
    {kNotices, "インフォ押したよ"},       {kMail, "メールを押した"},
    {kSlot, "スロットを押した"},          {kPanelMissions, "パネルを押した"},
    {GameData::kMarket, "お店を押した"},  {GameData::kStatus, "情報を押した"},
    {kUnions, "同盟国を押した"},          {kMonsterMenu, "モンスターを押した"},
    {kMonstersQuest, "モンクエを押した"}, {kEvents, "イベントを押した"},
};

// Whoever comes in starts out of sight.
constexpr unsigned kRoom = 105;  // background
constexpr Vec kHeroPlace{-110, 6};
constexpr int kHeroZ = 4;
constexpr float kWay = 150;
constexpr float kWalkSeconds = 1;

// Heights from the window's upper edge.
constexpr float kNewsHeight = 40;
constexpr float kNewsRow = kHeaderHeight + kStageHeight + kNewsHeight / 2;

// Heights above the banners.
constexpr float kEventFrame = 13;
constexpr float kButtons = 26;
constexpr float kRow = 41;

constexpr float kBlinkSeconds = 0.5f;
constexpr float kTextLine = 10;
constexpr float kTextMargin = 8;
constexpr float kBadgeFill = 0.85f;  // of its width, at most
constexpr Vec kMark{28, 14};         // from the upper left corner of the event button

constexpr char kSlotSeen[] = "36.dat";

Action blinking()
{
    return repeatForever(sequence(hide(), wait(kBlinkSeconds), show(), wait(kBlinkSeconds)));
}

}  // namespace

void MyRoomMain::init()
{
    _open = _user.tutorial.isDone();
    receiveTouches(priority::kScreen, true);
    _pages = campaigns(kPages);
    showParty();
    reportBeginner();

    addBanners();
    _menu = add(make<Menu>(), 1);
    addNewsButtons();
    addMainButtons();
    addPanelButton();
    addSlotButton();
    clearCurtain();
    schedule(&MyRoomMain::clearCurtain);
}

void MyRoomMain::leave()
{
    holdStage(false);
    _game.footerEmphasis.erase(kHomeButton);
}

// What reaches up to the stage would hang on its curtain.
void MyRoomMain::clearCurtain()
{
    for (Node* const node : _onStage) {
        node->setVisible(_stage->curtain() == Curtain::Open);
    }
}

void MyRoomMain::attract(MenuItem& button)
{
    Node* const light = button.add(make<AlterationSine>());
    light->setPosition(LayoutUtility::placeOn(button, {0.15f, 1}));
    _onStage.push_back(light);
}

void MyRoomMain::showParty()
{
    _stage->resetBg({kRoom});
    _stage->addHeadline(generalText("ArdyRoom"));
    addPartyCharacter(*_stage, false);
    _stage->addCharacter({.id = Cast::kHero, .slot = 0, .at = kHeroPlace, .z = kHeroZ});
    for (Character* const character : _stage->characters()) {
        character->stopAction();
        character->setPosition(character->position() - Vec{kWay, 0});
        character->changeMotion(Motion::Walk, true);
        const bool isHero = character == _stage->getCharaData(0);
        character->run(sequence(wait(kWalkSeconds), moveBy(kWalkSeconds, {kWay, 0}),
                                call(character, [character, isHero] {
                                    if (isHero) {
                                        character->runRandActionWithoutMove();
                                    } else {
                                        character->runRandAction();
                                    }
                                })));
    }
}

void MyRoomMain::reportBeginner()
{
    constexpr std::size_t kReported = 1;
    if (_user.tutorial.beginner[kReported] || _user.stoneBuyBonus.isBeginnerTold()) return;
    connectBiginner(kReported);
    _user.tutorial.beginner[kReported] = true;
}

// --- The screen, from the bottom upwards

void MyRoomMain::addBanners()
{
    _banners = add(make<CampaignBanners>(
        campaigns(kBanners),
        Call<int>{this, [this](int id) { createCampaignWebView("/campaign/detail.php", id); }}));
    if (_open) _banners->receiveTouches(priority::kScreen, true);
}

void MyRoomMain::addMainButtons()
{
    const float bottom = _banners->top();
    const auto frame = add(Sprite::create("eventFrame.png"));
    if (frame) {
        frame->setAnchor(0, 0);
        frame->setPosition(0, bottom);
        frame->add(ExLabel::create(generalText("OpeningEvents"), yellowText(11)))
            ->setPosition(frame->size().width / 2, frame->size().height * 0.56f);
    }
    addButton("sh_BBS", {262, bottom + kEventFrame},
              {this,
               [] {
                   log("BBSを押した");
                   Lobi::openLobi();
               }},
              _open);

    // Two rows share what is left below the news.
    const float lowest = bottom + kButtons;
    const float gap = (size().height - kNewsRow - kNewsHeight / 2 - lowest - 2 * kRow) / 3;
    const float lower = lowest + gap + kRow / 2;
    const float upper = lower + kRow + gap;
    MenuItem* const events = addButton("sh_event", {81, upper}, kEvents);
    events->setPress({this, [this] {
                          _game.openEventList = false;
                          go(kEvents);
                      }});
    addEventTexts(*events);
    addButton("sh_quest", {239, upper}, kMonstersQuest);
    addButton("sh_monster", {54, lower}, kMonsterMenu);
    MenuItem* const unions = addButton("sh_union", {160, lower}, kUnions);
    if (std::exchange(_user.unions.hasNewApplied, false)) attract(*unions);
    addButton("sh_status", {266, lower}, GameData::kStatus);
    _shop = addButton("roomShopButton", {290, size().height - kHeaderHeight - kStageHeight + 30},
                      GameData::kMarket);
    _onStage.push_back(_shop);
}

// What there is to say about events takes turns on their button.
void MyRoomMain::addEventTexts(MenuItem& button)
{
    const auto [width, height] = button.size();
    std::vector<Node*> texts;
    if (_open && _game.getEventCampaignFlg(_user)) {
        if (const auto light = button.add(Sprite::create("BoostEventButton.png"))) {
            light->setPosition(width / 2, height / 2);
            light->run(blinking());
        }
        for (const std::string& text :
             _game.settings.getIconFontText(kEventTexts, 0, _game.getSystemTime())) {
            Node* const lines = texts.emplace_back(button.add(make<Node>()));
            lines->setTintsChildren(true);
            const auto parts = CPPMyStd::split(text, "#n");
            float y = (height + kTextLine * static_cast<float>(parts.size() - 1)) / 2;
            for (const std::string_view line : parts) {
                const auto label = lines->add(ExLabel::create(std::string(line), yellowText(11)));
                label->setAnchor(0, 0.5f);
                label->setPosition(kTextMargin, y);
                y -= kTextLine;
            }
        }
    }
    if (IconEnhance::isIconEnhance(IconEnhance::Event)) {
        const auto label = button.add(IconEnhance::getIconEnhanceLabel(IconEnhance::Event));
        label->setPosition(kMark.x, height - kMark.y);
        texts.push_back(label);
    }
    if (texts.size() > 1) takeTurns(texts);
}

// --- The row below the stage

void MyRoomMain::addNewsButtons()
{
    const float y = size().height - kNewsRow;
    if (const auto row = add(Sprite::create("MenuBg.png"))) {
        row->setAnchor(1, 1);
        row->setPosition(size().width, size().height - kHeaderHeight - kStageHeight);
    }
    const bool hasMail = !_user.mail.records().empty();
    MenuItem* const mail =
        addButton("MenuMail", {146, y}, {this, [this] { go(kMail); }}, _open && hasMail);
    if (_user.mail.hasNew && hasMail) {
        attract(*mail);
        _user.mail.hasNew = false;
        _hasNewMail = true;
    }
    addButton("MenuCampaign", {214, y},
              {this, [this] { createCampaignWebView("/campaign/index.php", 0); }}, _open);
    if (!_game.settings.view.view) return;
    MenuItem* const notices = addButton("MenuInfo", {282, y},
                                        {this,
                                         [this] {
                                             if (go(kNotices)) removeInfoMark();
                                         }},
                                        _open);
    if (_open && (isInfoMarked() || infoNoticeReservation(_game))) attract(*notices);
}

void MyRoomMain::addPanelButton()
{
    if (!_open || _user.tutorial.missions.all()) return;
    MenuItem* const panels = addButton("panelIcon", {28, size().height - kNewsRow}, kPanelMissions);
    if (!DatFileUtil::isPanelBoardKnown()) attract(*panels);
}

void MyRoomMain::addSlotButton()
{
    const int plays = _user.me.medals;
    const bool canPlay = _open && plays != 0;
    MenuItem* const slot = addButton("MenuSlotIcon", {80, size().height - kNewsRow},
                                     {this,
                                      [this] {
                                          if (_game.requestScene(kSlot, GameData::Mask::All))
                                              Sound::getInstance().playEffect("se03.wav");
                                      }},
                                     canPlay);
    if (!canPlay) return;
    const auto [width, height] = slot->size();
    if (CPPMyStd::getFileSize(kSlotSeen) <= 0) {
        if (const auto light = slot->add(Sprite::create("MenuSlotIconPush.png"))) {
            light->setPosition(width / 2, height / 2);
            light->run(blinking());
        }
    }
    if (const auto badge = slot->add(Sprite::create("statusNewApply.png"))) {
        _onStage.push_back(badge);
        badge->setPosition(width, height);
        badge->setScale(0.75f);
        const Size size = badge->size();
        const auto number = badge->add(ExLabel::create(std::to_string(plays), yellowText(11)));
        number->setPosition(size.width / 2, size.height / 2);
        LayoutUtility::fitWidth(*number, kBadgeFill * size.width);
    }
}

// Whether it is enabled doesn't change during a visit, so that only those pictures are read which
// can be seen.
MenuItem* MyRoomMain::addButton(const std::string& picture, Vec place, Call<> press, bool enabled)
{
    MenuItem* const button =
        _menu->add(enabled ? MenuItem::create({picture + ".png", picture + "Push.png"}, press)
                           : MenuItem::create({picture + "Mask.png"}, press));
    button->setPosition(place);
    button->setEnabled(enabled);
    return button;
}

MenuItem* MyRoomMain::addButton(const std::string& picture, Vec place, GameData::Place leadsTo)
{
    return addButton(picture, place, {this, [this, leadsTo] { go(leadsTo); }}, _open);
}

bool MyRoomMain::go(GameData::Place place)
{
    for (const auto& [goal, said] : kPressed) {
        if (goal == place) log("%s", said);
    }
    const bool goes = _game.requestScene(place);
    if (goes) Sound::getInstance().playEffect("se03.wav");
    return goes;
}

// A touch of the room leads to the party.
bool MyRoomMain::touchBegan(const Touch& touch)
{
    const float stage = size().height - kHeaderHeight - kStageHeight;
    const bool isRoom = touch.position.x <= size().width - _shop->size().width &&
                        touch.position.y >= stage && touch.position.y <= stage + kStageHeight;
    if (_open && isRoom) _game.requestScene(kParty);
    return true;
}

// --- Pages of the server, and what the player is told after them

std::vector<CampaignData> MyRoomMain::campaigns(int screen) const
{
    const Beginner player{.registeredAt = _user.me.registeredAt,
                          .used = static_cast<unsigned>(_user.tutorial.beginner.to_ulong())};
    return _game.campaigns.getCampaignData(screen, player, _game.getSystemTime());
}

void MyRoomMain::createCampaignWebView(const std::string& path, int campaign)
{
    if (_page || !_game.requestsOpen) return;
    log("Page: %s", path.c_str());
    const std::time_t beginnerUntil = _user.me.registeredAt + define("BIGINNER_TIME");
    const std::string address =
        HttpConnection::createURL(path) + "?id=" + std::to_string(campaign) +
        "&ver=" + ObjCMyStd::getPList("CFBundleShortVersionString") +
        "&own_id=" + std::to_string(_user.me.ownId) +
        "&agent=" + CPPMyStd::urlEncode(_user.me.userAgent) +
        "&beginner_flg=" + (_game.getSystemTime() <= beginnerUntil ? "1" : "0");
    _page = baseLayer().add(WebViewWrapper::create(address, {this, [this] { pageClosed(); }}));
}

void MyRoomMain::showFirstPage()
{
    if (_pages.empty()) {
        createCampaignWebView("/campaign/index.php", 0);
    } else {
        createCampaignWebView("/campaign/detail.php", _pages.front().id);
    }
}

void MyRoomMain::pageClosed()
{
    _page = {};
    if (_game.homePopupsShown) return;
    if (_pages.size() > 1) {
        _pages.erase(_pages.begin());
        return showFirstPage();
    }
    _game.homePopupsShown = true;
    const int newNotices = infoNoticeCheck(_game);
    if (newNotices > 0 || _hasNewMail) createInfoMailNoticePopup(newNotices, _hasNewMail);
}

// Who walks in waits until the player looks.
void MyRoomMain::holdStage(bool holds)
{
    if (holds == _holdsStage) return;
    _holdsStage = holds;
    if (holds) {
        _stage->pauseViewAnime();
    } else {
        _stage->resumeViewAnime();
    }
}

int MyRoomMain::proc()
{
    const bool isCovered = _page || CommonPopUp::getInstance().state() != CommonPopUp::Closed;
    holdStage(isCovered);
    if (_open && !isCovered) {
        if (!_game.homePopupsShown) {
            showFirstPage();
        } else if (isLoginBonusDue()) {
            createLoginBonusPopups(*this);
        }
    }
    return SubScene::proc();
}
