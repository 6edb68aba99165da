#include "Classes/Status/Union/UnionYell.h"

#include <algorithm>
#include <utility>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/ResultCode.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/Mascot.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// The hub.
constexpr float kHeadlineLift = 10;
constexpr float kMenuDrop = 70;  // below header and headline
constexpr float kButtonSpacing = 4;
constexpr Vec kBadgePart{0.1f, 0.5f};  // of the slot's button
constexpr float kLogTitleGap = 2;
constexpr float kEntryPart = 0.1f;  // of the log's width, left of the entries
constexpr float kFirstEntryBelowTop = 24;
constexpr float kLogMargin = 16;
constexpr float kLogBarMargin = 6;     // right of the scroll bar
constexpr float kEntrySpacing = 1.2f;  // times an entry's height
constexpr TextStyle kEntryStyle = whiteText(12);

// The list.
constexpr float kTitlePart = 0.25f;  // of the headline's width
constexpr float kTitleOffset = 20;
constexpr float kSlashOffset = 20;
constexpr float kAllButtonX = 32;

// Of the progress bar.
constexpr float kTimeMark = 50;
constexpr float kRecordMark = 66;
constexpr float kCheerMark = 60;

constexpr char kCheerTag[] = "_GetSlotCnt_";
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
    _headline = addHeadline(generalText("Yell"));
    _headline->setPosition(headlinePlace() + Vec{0, kHeadlineLift});
    addReturnButton(place::kUnionMenu);
    addLogPanel();

    // Only the player's record tells how many spins the cheers have brought.
    _game.getServerTime();
    _user.dataColumns.select();
    connecting(this)
        .until([this] { return _game.checkServerTimeRequestData(); }, kTimeMark)
        .until([this] { return _user.dataColumns.checkSelect(); }, kRecordMark)
        .then([this] {
            initMenu();
            _log.ask();
        });
}

void UnionYellIndex::proc()
{
    _log.check([this](const Reply& reply) { initYellLog(reply); });
}

void UnionYellIndex::addLogPanel()
{
    _panel = addPicture(*this, "adventureResultBg.png", {size().width / 2, kFooterHeight},
                        pivot::kBottom);
    _spinner = addSpinningMascot(*_panel, middleOf(*_panel));
    Sprite* const title = addPicture(*_panel, "eventFrame.png",
                                     {0, _panel->size().height + kLogTitleGap}, pivot::kBottomLeft);
    addLabel(*title, generalText("YellLog"), whiteText(11), middleOf(*title));
}

void UnionYellIndex::initMenu()
{
    const float y = size().height - kHeaderHeight - _headline->size().height - kMenuDrop;
    Menu* const menu =
        addButtonColumn({{generalText("Cheer"), [this] { chooseScreen(place::kUnionYellList); }}},
                        {size().width / 2, y}, kButtonSpacing);
    MenuItem* const slot = addButton(*menu, {picture::kRow, generalText("MaterialSlot")}, {},
                                     {this, [this] { chooseScreen(place::kMaterialSlot); }});
    slot->setEnabled(_user.me.materialSpins > 0);
    addButtonBadge(*slot, _user.me.materialSpins, kBadgePart, pivot::kMiddle);
    menu->layOutColumn(kButtonSpacing);
}

void UnionYellIndex::initYellLog(const Reply& reply)
{
    _panel->remove(std::exchange(_spinner, nullptr));
    std::vector<std::string> entries;
    for (std::size_t field = 2; field < reply.size(); ++field) {
        if (!reply.text(field).empty()) entries.push_back(logEntry(reply.text(field)));
    }
    if (entries.empty()) {
        addLabel(*_panel, generalText("YellLogNoData"), whiteText(20), middleOf(*_panel));
        return;
    }

    const auto [width, height] = _panel->size();
    const float left = kEntryPart * width;
    const Rect space{left, kLogMargin, width - left - kLogBarMargin,
                     height - kFirstEntryBelowTop - kLogMargin};
    const float rowHeight =
        kEntrySpacing * ExLabel::create(entries.front(), kEntryStyle)->size().height;
    const auto createEntry = [space, rowHeight, entries](std::size_t index) {
        const Ref<ExLabel> entry = ExLabel::create(entries[index], kEntryStyle);
        entry->setAnchor(pivot::kTopLeft);
        entry->setPosition(-space.width / 2, rowHeight / 2);
        LayoutUtility::fitWidth(*entry, space.width - kLogMargin);
        return entry;
    };
    _panel->add(RowList::create(_panel, {.count = [count = entries.size()] { return count; },
                                         .create = createEntry,
                                         .rowHeight = rowHeight,
                                         .space = space,
                                         .align = RowList::Align::Top}));
}

// --- The list

void UnionYellList::init()
{
    setTableView(place::kUnionYellIndex);
    setSortButton();
    loadThen(Tables::All, [this](Connecting& wait) { httpRequestGetFriendData(wait); });
}

void UnionYellList::httpRequestGetFriendData(Connecting& wait)
{
    awaitPlayers(
        wait, [this] { _user.unions.getFriend(); },
        [this] { return _user.unions.checkGetFriendRequestData(); })
        .then([this] { httpResponseGetFriendData(); })
        .until([this] { return httpResponseGetFinalLoginDay(); });
}

void UnionYellList::httpResponseGetFriendData()
{
    setUnionData(_user.unions.friends());
    resetTableView();
    initHeadline(kTitlePart, kTitleOffset, kSlashOffset);
    addAllYellButton();
    httpRequestGetFinalLoginDay();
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
             .tag = kCheerTag,
             .reply = Content::none(),
             .fields = fields,
             .handles = {kAlreadyCheered, kNobodyToCheer}},
            [this](const Reply& reply) { httpResponseUpdateSlotCnt(reply); }, kCheerMark)
        .then([this, member] { showYellResultPopup(member); });
}

void UnionYellList::httpResponseUpdateSlotCnt(const Reply& reply)
{
    _result = reply.code();
    if (!isSuccess(reply)) logRefusal("UnionYellList::httpResponseUpdateSlotCnt", kCheerTag, reply);
}

// A refusal marks the members as cheered too: a second cheer would be refused again.
void UnionYellList::showYellResultPopup(const _GuestUserData& member)
{
    playSound(sound::kPress);
    if (_result == define(kNobodyToCheer))
        showAboutCheer("NotYell", "");
    else if (_result == define(kAlreadyCheered))
        showAboutCheer(_cheeredAll ? "AllYellAlready" : "YellAlready", member.name);
    else
        showAboutCheer(_cheeredAll ? "FinishAllYell" : "FinishYell", member.name);

    const auto closed = [this, ownId = member.ownId] {
        for (UnionData& row : _rows) {
            if (_cheeredAll || row.userData.ownId == ownId) row.userData.replyFlag = true;
        }
        reloadTableView();
    };
    awaitClose({this, closed}, PopUpButton::Return, sound::kPress);
}
