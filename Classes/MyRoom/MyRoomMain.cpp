#include "Classes/MyRoom/MyRoomMain.h"

#include <utility>

#include "Classes/MyRoom/CampaignBanners.h"
#include "Classes/MyRoom/HomePopups.h"
#include "Classes/MyRoom/NewNotices.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/IconEnhance.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/WebViewWrapper.h"
#include "GameLibs/Stage/PartyScenes.h"
#include "GameLibs/Stage/WalkIn.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/Widgets/AlterationSine.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "GameLibs/Widgets/TakeTurns.h"
#include "engine/Log.h"

using namespace engine;

namespace {

constexpr int kEventTextKind = 2;  // among the settings' icon texts

constexpr unsigned kRoomBackground = 105;
constexpr int kHeroZ = 4;
constexpr float kPauseSeconds = 1;  // before the hero walks in
constexpr Vec kShopPlace{290, 30};  // from the stage's lower left corner

// The row of small buttons below the stage.
constexpr float kNewsRowHeight = 40;
constexpr float kPanelX = 28;
constexpr float kSlotX = 80;
constexpr float kMailX = 146;
constexpr float kCampaignX = 214;
constexpr float kNoticesX = 282;

// The two rows of large buttons. Heights count from the banners' upper edge.
constexpr Vec kBoardPlace{262, 13};
constexpr float kButtonsBottom = 26;
constexpr float kButtonRowHeight = 41;
constexpr float kUpperRowX[] = {63, 221};
constexpr float kLowerRowX[] = {54, 160, 266};

// Places on a button or frame, as parts of its size.
constexpr Vec kEventTitlePart{0.5f, 0.56f};

constexpr float kBlinkSeconds = 0.5f;
constexpr float kEventLineHeight = 10;
constexpr float kEventTextMargin = 8;
constexpr Vec kEventMarkPlace{28, 14};  // from the event button's upper left corner
constexpr float kBadgeScale = 0.75f;

void addBlinkingPicture(MenuItem& button, const std::string& picture)
{
    addPicture(button, picture, middleOf(button))->run(blinkForever(kBlinkSeconds));
}

// Adds one event text, whose lines are parted by "#n", at the left of the button.
Node* addEventText(MenuItem& button, const std::string& text)
{
    Node* const block = button.add(make<Node>());
    block->setTintsChildren(true);
    const auto lines = CPPMyStd::split(text, "#n");
    float y = (button.size().height + kEventLineHeight * static_cast<float>(lines.size() - 1)) / 2;
    for (const std::string_view line : lines) {
        LayoutUtility::fitWidth(*addLabel(*block, std::string(line), yellowText(11),
                                          {kEventTextMargin, y}, pivot::kLeft),
                                button.size().width - 2 * kEventTextMargin);
        y -= kEventLineHeight;
    }
    return block;
}

float newsRowY()
{
    return stageBottom() - kNewsRowHeight / 2;
}

}  // namespace

void MyRoomMain::init()
{
    _isTutorialDone = _user.tutorial.isDone();
    receiveTouches(priority::kScreen, true);
    _pages = campaigns(CampaignScreen::HomePages);
    _game.events.update(_user, _game.getSystemTime());
    showHeroAndParty();
    reportBeginner();

    addBanners();
    _menu = add(make<Menu>(), 1);
    addNewsButtons();
    addMainButtons();
    addPanelButton();
    addSlotButton();
    hideBehindCurtain();
    schedule(&MyRoomMain::hideBehindCurtain);
}

void MyRoomMain::leave()
{
    _game.footerEmphasis.erase(FooterButton::Home);
}

// Hides the nodes that reach into the stage unless the curtain is open: they would cover it.
void MyRoomMain::hideBehindCurtain()
{
    for (Node* const node : _onStage) {
        node->setVisible(_stage->curtain() == Curtain::Open);
    }
}

void MyRoomMain::createAlterationSine(MenuItem& button)
{
    _onStage.push_back(AlterationSine::viewSine(button));
}

void MyRoomMain::showHeroAndParty()
{
    _stage->resetBg({kRoomBackground});
    _stage->addHeadline(generalText("ArdyRoom"));
    addPartyCharacter(*_stage, false);
    walkInHero(*_stage, kHeroSlot, kPauseSeconds, kHeroZ);
}

// --- The screen, from the bottom upwards

void MyRoomMain::addBanners()
{
    _banners = add(make<CampaignBanners>(
        campaigns(CampaignScreen::HomeBanners),
        Call<int>{this, [this](int id) { createCampaignWebView("/campaign/detail.php", id); }}));
    if (_isTutorialDone) _banners->receiveTouches(priority::kScreen, true);
}

void MyRoomMain::addMainButtons()
{
    const float bottom = _banners->top();
    Sprite* const frame = addPicture(*this, "eventFrame.png", {0, bottom}, pivot::kBottomLeft);
    addLabel(*frame, generalText("OpeningEvents"), yellowText(11),
             LayoutUtility::placeOn(*frame, kEventTitlePart));
    createPrivateMenuFromPath("sh_BBS", kBoardPlace + Vec{0, bottom}, &MyRoomMain::selectBBS);

    // The two rows share the height that is left below the news row.
    const float lowest = bottom + kButtonsBottom;
    const float gap = (stageBottom() - kNewsRowHeight - lowest - 2 * kButtonRowHeight) / 3;
    const float lower = lowest + gap + kButtonRowHeight / 2;
    const float upper = lower + kButtonRowHeight + gap;
    addEventTexts(*createPrivateMenuFromPath("sh_event", {kUpperRowX[0], upper},
                                             &MyRoomMain::selectEventMenu));
    createPrivateMenuFromPath("sh_quest", {kUpperRowX[1], upper},
                              &MyRoomMain::selectMonsterQuestMenu);
    createPrivateMenuFromPath("sh_monster", {kLowerRowX[0], lower}, &MyRoomMain::selectMonsterMenu);
    MenuItem* const unions =
        createPrivateMenuFromPath("sh_union", {kLowerRowX[1], lower}, &MyRoomMain::selectUnionMenu);
    if (std::exchange(_user.unions.newAppliedFlag, false)) createAlterationSine(*unions);
    createPrivateMenuFromPath("sh_status", {kLowerRowX[2], lower}, &MyRoomMain::selectStatusMenu);
    _shop = createPrivateMenuFromPath("roomShopButton", kShopPlace + Vec{0, stageBottom()},
                                      &MyRoomMain::selectShopMenu);
    _onStage.push_back(_shop);
}

// The server's texts about events take turns on the event button.
void MyRoomMain::addEventTexts(MenuItem& button)
{
    std::vector<Node*> texts;
    if (_isTutorialDone && _game.getEventCampaignFlg(_user)) {
        addBlinkingPicture(button, "BoostEventButton.png");
        for (const std::string& text :
             _game.settings.getIconFontText(kEventTextKind, 0, _game.getSystemTime())) {
            texts.push_back(addEventText(button, text));
        }
    }
    if (IconEnhance::isIconEnhance(IconEnhance::Event)) {
        texts.push_back(addAt(button, IconEnhance::getIconEnhanceLabel(IconEnhance::Event),
                              {kEventMarkPlace.x, button.size().height - kEventMarkPlace.y}));
    }
    if (texts.size() > 1) takeTurns(texts);
}

// --- The row below the stage

void MyRoomMain::addNewsButtons()
{
    addPicture(*this, "MenuBg.png", {size().width, stageBottom()}, pivot::kTopRight);
    const bool hasMail = !_user.mail.records().empty();
    _mail = createPrivateMenuFromPath("MenuMail", {kMailX, newsRowY()}, &MyRoomMain::selectMenuMail,
                                      hasMail || _user.mail.isOutdated);
    _hasNewMail = hasMail && std::exchange(_user.mail.newMailFlag, false);
    if (_hasNewMail) createAlterationSine(*_mail);

    createPrivateMenuFromPath("MenuCampaign", {kCampaignX, newsRowY()},
                              &MyRoomMain::selectMenuCampaign);

    if (!_game.settings.viewFlg) return;
    MenuItem* const notices =
        createPrivateMenuFromPath("MenuInfo", {kNoticesX, newsRowY()}, &MyRoomMain::selectMenuInfo);
    if (_isTutorialDone && (isInfoMarked() || infoNoticeReservation(_game)))
        createAlterationSine(*notices);
}

// While the game was in the background mail may have come, which only the list loads.
void MyRoomMain::enableMail()
{
    _mail->setLook({createPicture("MenuMail.png"), createPicture("MenuMailPush.png")});
    _mail->setEnabled(true);
}

void MyRoomMain::addPanelButton()
{
    if (!_isTutorialDone || _user.tutorial.tutorialFlgMission.all()) return;
    MenuItem* const panels =
        createPrivateMenuFromPath("panelIcon", {kPanelX, newsRowY()}, &MyRoomMain::selectPanelMenu);
    if (!DatFileUtil::isPanelBoardKnown()) createAlterationSine(*panels);
}

void MyRoomMain::addSlotButton()
{
    const int plays = _user.me.medals;
    const bool canPlay = _isTutorialDone && plays != 0;
    MenuItem* const slot = createPrivateMenuFromPath("MenuSlotIcon", {kSlotX, newsRowY()},
                                                     &MyRoomMain::selectSlotMenu, canPlay);
    if (!canPlay) return;
    // The stamp screen forgets yesterday's visit to the slot, but some days don't open it.
    if (isLoginBonusDue()) CPPMyStd::deleteFile(savedFile::kSlotSeen);
    if (CPPMyStd::getFileSize(savedFile::kSlotSeen) <= 0)
        addBlinkingPicture(*slot, "MenuSlotIconPush.png");

    Sprite* const badge =
        addBadge(*slot, plays, yellowText(11), LayoutUtility::placeOn(*slot, pivot::kTopRight));
    badge->setScale(kBadgeScale);
    _onStage.push_back(badge);
}

// Adds a button, which is disabled during the tutorial. All but the mail's stay enabled or disabled
// for the whole visit, so only the pictures of that state are loaded.
MenuItem* MyRoomMain::createPrivateMenuFromPath(const std::string& picture, Vec at, Handler handler,
                                                bool enabled)
{
    enabled = enabled && _isTutorialDone;
    const std::string rest = picture + (enabled ? ".png" : "Mask.png");
    const std::string pressed = enabled ? picture + "Push.png" : rest;
    MenuItem* const button =
        addButton(*_menu, {.image = rest, .pressedImage = pressed, .disabledImage = rest}, at,
                  {this, [this, handler] { (this->*handler)(); }});
    button->setEnabled(enabled);
    return button;
}

// --- The buttons' handlers

void MyRoomMain::selectMenuMail()
{
    log("メールを押した");
    selectMenuUtility(place::kMailList);
}

void MyRoomMain::selectSlotMenu()
{
    log("スロットを押した");
    selectMenuUtility(place::kSlot);
}

void MyRoomMain::selectPanelMenu()
{
    log("パネルを押した");
    selectMenuUtility(place::kPanelMission);
}

void MyRoomMain::selectShopMenu()
{
    log("お店を押した");
    selectMenuUtility(place::kMarketMenu);
}

void MyRoomMain::selectStatusMenu()
{
    log("情報を押した");
    selectMenuUtility(place::kStatusMenu);
}

void MyRoomMain::selectUnionMenu()
{
    log("同盟国を押した");
    selectMenuUtility(place::kUnionMenu);
}

void MyRoomMain::selectMonsterMenu()
{
    log("モンスターを押した");
    selectMenuUtility(place::kMonsterMenu);
}

void MyRoomMain::selectMonsterQuestMenu()
{
    log("モンクエを押した");
    selectMenuUtility(place::kMonstersQuestEntryList);
}

void MyRoomMain::selectEventMenu()
{
    log("イベントを押した");
    _game.extraEventsTab = false;
    selectMenuUtility(place::kEventAreaSelect);
}

void MyRoomMain::selectMenuInfo()
{
    log("インフォ押したよ");
    if (selectMenuUtility(place::kInfoList)) removeInfoMark();
}

void MyRoomMain::selectMenuCampaign()
{
    createCampaignWebView("/campaign/index.php", 0);
}

void MyRoomMain::selectBBS()
{
    log("BBSを押した");
    Lobi::openLobi();
}

// Returns false when another change of scene is already under way.
bool MyRoomMain::selectMenuUtility(Place goal)
{
    // The slot machine has no header and footer, so they fade out as well.
    const bool isRequested = goal == place::kSlot ? _game.requestScene(goal, GameData::Mask::All)
                                                  : _game.requestScene(goal);
    if (isRequested) playSound(sound::kPress);
    return isRequested;
}

// A touch of the room leads to the party.
bool MyRoomMain::touchBegan(const Touch& touch)
{
    const float stage = stageBottom();
    const bool isRoom = touch.position.x <= size().width - _shop->size().width &&
                        touch.position.y >= stage && touch.position.y <= stage + kStageHeight;
    if (_isTutorialDone && isRoom) _game.requestScene(place::kEditParty);
    return true;
}

// --- Campaign pages, and the popups that follow them

std::vector<CampaignData> MyRoomMain::campaigns(CampaignScreen screen) const
{
    const Beginner player = _user.beginner();
    return _game.campaigns.getCampaignData(screen, player, _game.getSystemTime());
}

void MyRoomMain::createCampaignWebView(const std::string& path, int campaign)
{
    if (_page || !_game.requestsOpen()) return;
    log("Page: %s", path.c_str());
    const std::string address =
        HttpConnection::createURL(path) + "?id=" + std::to_string(campaign) +
        "&ver=" + ObjCMyStd::getPList() + "&own_id=" + std::to_string(_user.me.ownId) +
        "&agent=" + CPPMyStd::urlEncode(_user.me.userAgent) +
        "&beginner_flg=" + (_user.beginner().isNew(_game.getSystemTime()) ? "1" : "0");
    _page = baseLayer().add(WebViewWrapper::create(address, {this, [this] { pageClosed(); }}));
}

void MyRoomMain::showFirstPage()
{
    if (_pages.empty()) {
        selectMenuCampaign();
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
    checkNoticePop();
}

void MyRoomMain::checkNoticePop()
{
    const int newNotices = infoNoticeCheck(_game);
    if (newNotices > 0 || _hasNewMail) createInfoMailNoticePopup(newNotices, _hasNewMail);
}

void MyRoomMain::proc()
{
    if (_user.mail.isOutdated && _isTutorialDone && !_mail->isEnabled()) enableMail();
    const bool isCovered = _page || !CommonPopUp::getInstance().isClosed();
    if (!_isTutorialDone || isCovered || beginDayIfDue()) return;
    if (!_game.homePopupsShown) {
        showFirstPage();
    } else if (isLoginBonusDue()) {
        createLoginBonuPopup(*this);
    }
}
