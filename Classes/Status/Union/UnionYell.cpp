#include "Classes/Status/Union/UnionYell.h"

#include <algorithm>
#include <utility>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/NineSlice.h"

using namespace engine;

namespace {

// The hub.
constexpr float kHeadlineLift = 10;
constexpr float kMenuBelowTop = 154;
constexpr float kButtonSpacing = 4;
constexpr Vec kBadgePlace{30, 28};
constexpr Size kLogSize{312, 232};   // lower where the window has no room for it
constexpr float kLogBelowMenu = 88;  // from the menu's middle
constexpr float kLogTitleGap = 2;
constexpr Vec kFirstEntryInset{31, 24};  // from the log's upper left corner
constexpr float kLogMargin = 16;
constexpr float kEntrySpacing = 1.2f;  // times an entry's height
constexpr float kSpinnerDegreesPerSecond = 360;

// The list.
constexpr float kTitleX = 77;  // on the headline
constexpr float kSlashX = 132;
constexpr float kAllButtonX = 32;

constexpr char kAlreadyCheered[] = "SERVER_RETURN_CODE_YELL_FINISHED_ERROR";
constexpr char kNobodyToCheer[] = "SERVER_RETURN_CODE_DATA_NONE";

// "2015/08/01 ラグナ…", from "ラグナ@2015-08-01 12:00:00". The name may hold "@" itself.
std::string logEntry(std::string_view record)
{
    const std::size_t at = record.rfind('@');
    const std::string_view moment = at == record.npos ? "" : record.substr(at + 1);
    const std::string day(moment.substr(0, moment.find(' ')));
    return CPPMyStd::strReplace(day, "-", "/") + " " + std::string(record.substr(0, at)) +
           generalText("YellLogMsg");
}

}  // namespace

// --- The hub

void UnionYellIndex::init()
{
    addHeadline(generalText("Yell"))->setPosition(headlinePlace() + Vec{0, kHeadlineLift});
    addReturnButton(place::kUnionMenu);
    addLogPanel();

    // Only the player's record tells how many spins the cheers have brought.
    _game.getServerTime();
    _user.dataColumns.select();
    connecting(this)
        .until([this] { return _game.checkServerTimeRequestData(); }, 50)
        .until([this] { return _user.dataColumns.checkSelect(); }, 66)
        .then([this] {
            initMenu();
            _log.ask();
        });
}

void UnionYellIndex::proc()
{
    _log.check([this](const Reply& reply) { initYellLog(reply); });
}

Vec UnionYellIndex::menuPlace() const
{
    return {size().width / 2, size().height - kMenuBelowTop};
}

void UnionYellIndex::addLogPanel()
{
    const float height = std::min(kLogSize.height, menuPlace().y - kLogBelowMenu - kFooterHeight);
    _panel =
        addAt(*this,
              make<NineSlice>(Texture::load("adventureResultBg.png"), Size{kLogSize.width, height}),
              {size().width / 2, kFooterHeight});
    _panel->setAnchor(pivot::kBottom);
    _spinner = addSpinner(*_panel, middleOf(*_panel), kSpinnerDegreesPerSecond);
    Sprite* const title =
        addPicture(*_panel, "eventFrame.png", {0, height + kLogTitleGap}, pivot::kBottomLeft);
    addLabel(*title, generalText("YellLog"), whiteText(11), middleOf(*title));
}

void UnionYellIndex::initMenu()
{
    Menu* const menu =
        addButtonColumn({{generalText("Cheer"), [this] { choose(place::kUnionYellList); }}},
                        menuPlace(), kButtonSpacing);
    MenuItem* const slot = addButton(*menu, {"cellBg.png", generalText("MaterialSlot")}, {},
                                     {this, [this] { choose(place::kMaterialSlot); }});
    slot->setEnabled(_user.me.materialSpins > 0);
    addBadge(*slot, _user.me.materialSpins, kBadgePlace, pivot::kMiddle);
    menu->layOutColumn(kButtonSpacing);
}

void UnionYellIndex::initYellLog(const Reply& reply)
{
    _panel->remove(std::exchange(_spinner, nullptr));
    const auto [width, height] = _panel->size();
    Node* const entries =
        addAt(*_panel, make<Node>(), {kFirstEntryInset.x, height - kFirstEntryInset.y});
    float used = 0;
    for (std::size_t field = 2; field < reply.size(); ++field) {
        if (reply.text(field).empty()) continue;
        ExLabel* const entry = addLabel(*entries, logEntry(reply.text(field)), whiteText(12),
                                        {0, -used}, pivot::kTopLeft);
        LayoutUtility::fitWidth(*entry, width - kFirstEntryInset.x - kLogMargin);
        used += entry->size().height * kEntrySpacing;
    }
    if (used == 0)
        addLabel(*_panel, generalText("YellLogNoData"), whiteText(20), middleOf(*_panel));

    const float room = height - kFirstEntryInset.y - kLogMargin;
    if (used > room) entries->setScale(room / used);
}

// --- The list

void UnionYellList::init()
{
    setTableView(place::kUnionYellIndex);
    addSortButton();
    loadThen(Tables::All, [this](Connecting& wait) { httpRequestGetFriendData(wait); });
}

void UnionYellList::httpRequestGetFriendData(Connecting& wait)
{
    awaitPlayers(
        wait, [this] { _user.unions.getFriend(); }, [this] { return checkMembers(); })
        .then([this] {
            setUnionData(_user.unions.friends());
            resetTableView();
            initHeadline(kTitleX, kSlashX);
            addAllYellButton();
            httpRequestGetFinalLoginDay("_GetFinalLoginDay_");
        })
        .until([this] { return httpResponseGetFinalLoginDay(); });
}

void UnionYellList::addAllYellButton()
{
    addButton(*add(make<Menu>()),
              {.image = "allYellButton.png", .pressedImage = "allYellButtonPop.png"},
              {kAllButtonX, headlinePlace().y}, {this, [this] { pushAllYellButton(); }});
}

void UnionYellList::showSelectPopup(const UnionData& row)
{
    const auto cheer = [this, member = row.userData](PopUpButton) {
        playSound(sound::kConfirm);
        httpRequestUpdateSlotCnt("&friend_own_id=" + std::to_string(member.ownId), member);
    };
    showPlayerPopup(row.userData, {.buttons = {PopUpButton::Decision},
                                   .pressed = cheer,
                                   .detail = DetailButtons::ReturnCancel,
                                   .hasSounds = true});
}

void UnionYellList::pushAllYellButton()
{
    _cheeredAll = true;
    httpRequestUpdateSlotCnt("&all_yell=1", {});
}

void UnionYellList::httpRequestUpdateSlotCnt(const std::string& fields,
                                             const _GuestUserData& member)
{
    connecting(this)
        .ask(
            {.path = "/user_yell/yell.php",
             .tag = "_GetSlotCnt_",
             .fields = fields,
             .handles = {kAlreadyCheered, kNobodyToCheer}},
            [this](const Reply& reply) { _result = reply.code(); }, 60)
        .then([this, member] { showYellResultPopup(member); });
}

// After a refusal, too, there is no point in cheering again.
void UnionYellList::showYellResultPopup(const _GuestUserData& member)
{
    playSound(sound::kPress);
    if (_result == define(kNobodyToCheer))
        showAboutPlayer("NotYell", "");
    else if (_result == define(kAlreadyCheered))
        showAboutPlayer(_cheeredAll ? "AllYellAlready" : "YellAlready", member.name);
    else
        showAboutPlayer(_cheeredAll ? "FinishAllYell" : "FinishYell", member.name);

    awaitReturn([this, ownId = member.ownId] {
        playSound(sound::kPress);
        for (UnionData& row : _rows) {
            if (_cheeredAll || row.userData.ownId == ownId) row.userData.replyFlag = true;
        }
        reloadTableView();
    });
}
