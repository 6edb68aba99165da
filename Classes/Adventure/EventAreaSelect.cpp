#include "Classes/Adventure/EventAreaSelect.h"

#include <algorithm>

#include "GameLibs/Common/AdventureUtility.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ListRows.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/UserData/Rules/AreaRules.h"
#include "GameLibs/UserData/Rules/Rewards.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using CPPMyStd::createTimeString;
using LayoutUtility::placeOn;

namespace {

// On a row's frame; a part is a share of a size.
constexpr float kRightMargin = 10;
constexpr float kEntriesRightOfMiddle = 12;
constexpr float kLockScale = 0.8f;
constexpr Vec kLockPart{0.7f, 0.48f};  // of the lock's own size
constexpr float kTimeHeightPart = 0.8f;
constexpr Vec kMinutesPart{0.67f, 0.5f};

// In the frame of the popups about opening costs.
constexpr TextStyle kOpeningStyle = whiteText(11.5f);
constexpr Vec kCostPart{0.5f, 0.45f};
constexpr Vec kShortCostPart{0.5f, 0.48f};
constexpr float kCostMargin = 14;  // to either side
constexpr char kRedFromHere[] = "<style>#col:255,51,51:#verge-col:43,43,43<style>";

// "01時間 30分"
std::string durationText(int seconds)
{
    const std::string minutes =
        createTimeString(seconds, CPPMyStd::kMinutes) + generalText("Minuts");
    if (seconds < kSecondsPerHour) return minutes;
    const std::string hours = createTimeString(seconds, CPPMyStd::kAllHours) + generalText("Hour");
    return seconds % kSecondsPerHour == 0 ? hours : hours + " " + minutes;
}

std::string costName(const MasterData& master, const Goods& cost)
{
    if (isRewardKind(cost.kind, "GAME_MONEY")) return generalText("G");
    if (isRewardKind(cost.kind, "REAL_MONEY")) return generalText("Stone");
    return master.items.find(static_cast<unsigned>(cost.id)).name;
}

// A line for each opening cost: its name, the amount held and the amount needed.
std::string createUseItemStr(const UserData& user, const _AreaData& area)
{
    std::string text;
    for (const Goods& goods : area.openCost) {
        const auto cost = findOpenCost(user, goods);
        if (!cost) continue;
        text += (text.empty() ? "" : "\n") + costName(user.master, goods) +
                (cost->isShort() ? kRedFromHere : "") + "　" + std::to_string(cost->held) + " / " +
                std::to_string(cost->needed);
    }
    return text;
}

void viewCosts(const std::string& message, const TextStyle& style, const std::string& costs,
               Vec costPart)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createMessage(message, {}, style);
    const auto lines = ExLabel::createWithStyle(costs, kOpeningStyle);
    LayoutUtility::fitWidth(*lines, popup.frame().size().width - 2 * kCostMargin);
    popup.addChildEx(lines, placeOn(popup.frame(), costPart), false);
}

// Puts silent buttons under the costs. The first button calls `accept`.
void awaitButtons(const std::vector<PopUpButton>& buttons, Call<> accept = {})
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createButton(buttons);
    popup.onPress(
        {&popup, [first = buttons.front(), accept = std::move(accept)](PopUpButton pressed) {
             if (pressed == first) accept();
         }});
}

// The end of the time window that holds `now`; 0 when none does.
std::time_t endOfOpenWindow(const std::vector<TimeWindow>& hours, std::time_t now)
{
    const auto hour =
        std::ranges::find_if(hours, [now](const TimeWindow& each) { return each.holdsToEnd(now); });
    return hour == hours.end() ? 0 : hour->end;
}

// The plate has room for two digits, so it comes with the last hour.
void showMinutesLeft(const Weak<ExLabel>& minutes, std::time_t end, std::time_t now)
{
    const std::time_t seconds = std::max<std::time_t>(end - now, 0);
    minutes->setString(createTimeString(seconds, CPPMyStd::kMinutes));
    minutes->parent()->setVisible(seconds < kSecondsPerHour);
}

void addEntriesLeft(Node& row, int entries, float right)
{
    Sprite& plate = *addPicture(row, "limitStageRemaining.png", {right, 0}, pivot::kBottomRight);
    addLabel(plate, std::to_string(entries), yellowText(11),
             middleOf(plate) + Vec{kEntriesRightOfMiddle, 0}, pivot::kRight);
}

void addLock(Node& row)
{
    Sprite* const lock = addPicture(row, "lock.png", {});
    lock->setPosition(placeOn(*lock, kLockPart));
    lock->setScale(kLockScale);
}

ExLabel* addMinutesLeft(Node& row)
{
    const Vec place{row.size().width - kRightMargin, row.size().height * kTimeHeightPart};
    Sprite& plate = *addPicture(row, "guerrillaLimitTime.png", place);
    return addLabel(plate, "", yellowText(11), placeOn(plate, kMinutesPart), pivot::kRight);
}

}  // namespace

void EventAreaSelect::init()
{
    _stage->resetBg({AdventureUtility::kEventBackground});
    AdventureUtility::showPartyAndHero(*_stage);
    _user.items.effects.sortUserItemEffect(_game.getSystemTime());
    _game.events.update(_user, _game.getSystemTime());
    showTab(_game.extraEventsTab && !playableAreas(true).empty());
    createAdventureButton();

    AdventureUtility::viewEntryPopups(*this, AdventureUtility::EntryPopup::AreaRelease);
}

void EventAreaSelect::proc()
{
    for (Entry& entry : _entries) {
        resetCellSpriteTime(entry, _game.getSystemTime());
    }
}

// --- Tabs

std::vector<const _AreaData*> EventAreaSelect::playableAreas(bool extra) const
{
    std::vector<const _AreaData*> areas;
    for (const unsigned id : _game.events.openAreas(_user, _game.getSystemTime())) {
        const _AreaData& area = _master.areas.find(id);
        if (area.extra == extra) areas.push_back(&area);
    }
    std::ranges::stable_sort(areas, {}, &_AreaData::order);
    return areas;
}

void EventAreaSelect::showTab(bool extra)
{
    _game.extraEventsTab = extra;
    _stage->addHeadline(generalText(extra ? "ExtraStage" : "EventStage"));

    updateCellFlg();
    showList({.count = [this] { return _entries.size(); },
              .create = [this](std::size_t index) { return createRow(_entries[index]); },
              .chosen = [this](std::size_t index) { choose(_entries[index]); }});
    scrollTakeOver(_list, _record.eventListDepths[extra]);

    if (_tabButton) std::exchange(_tabButton, nullptr)->removeFromParent();
    if (extra) {
        createEventButton();
    } else if (!playableAreas(true).empty()) {
        createExtraButton();
    }
}

void EventAreaSelect::switchTab(bool extra)
{
    playSound(sound::kPress);
    _record.eventListDepths[!extra] = _list->depth();
    _record.eventListDepths[extra] = 0;
    showTab(extra);
}

// --- Side buttons

void EventAreaSelect::createAdventureButton()
{
    addSideButton("sh_adventure", 0, {this, [this] { adventurePush(); }});
}

void EventAreaSelect::createEventButton()
{
    _tabButton = addSideButton("sh_event", 1, {this, [this] { eventPush(); }});
}

void EventAreaSelect::createExtraButton()
{
    _tabButton = addSideButton("sh_extra", 1, {this, [this] { extraPush(); }});
}

void EventAreaSelect::adventurePush()
{
    chooseScreen(place::kContinentSelect);
}

// --- Rows

// Finds the entries of the shown tab, each with its lock and its remaining time.
void EventAreaSelect::updateCellFlg()
{
    _entries.clear();
    for (const _AreaData* const area : playableAreas(_game.extraEventsTab)) {
        _entries.push_back(createEntry(*area));
    }
}

EventAreaSelect::Entry EventAreaSelect::createEntry(const _AreaData& area) const
{
    const std::time_t now = _game.getSystemTime();
    Entry entry{&area};
    if (area.openType > 0) {
        const std::time_t until = openedUntil(_user, area).value_or(0);
        entry.lock = until > now ? Entry::Opened : Entry::Locked;
        if (entry.lock == Entry::Opened) entry.end = until;
    }
    if (const std::time_t end =
            endOfOpenWindow(_game.events.getEventData(area.id).guerrillaWindows, now))
        entry.end = end;
    return entry;
}

Ref<Node> EventAreaSelect::createRow(Entry& entry) const
{
    // By Entry::lock.
    constexpr const char* kFrames[] = {listRow::kEventFrame, "cellBg10.png", "cellBg5.png"};
    const _AreaData& area = *entry.area;
    const std::time_t now = _game.getSystemTime();
    const auto row = listRow::create(kFrames[entry.lock], area.name);

    const bool isCleared = _record.clearAreaIds.contains(area.id) && area.seriesParent == 0;
    listRow::addAreaBoost(*row, BoostIcon::EventArea, area.id,
                          isCleared ? listRow::addClearMark(*row) : 0);
    if (entry.lock == Entry::Locked) addLock(*row);

    // Both marks belong in the lower right corner: the second stands left of the first.
    float right = row->size().width - kRightMargin;
    if (findTypeBonus(_game.settings.typePowerUp, area.id, now)) {
        right -=
            addPicture(*row, "typeBonusFont.png", {right, 0}, pivot::kBottomRight)->size().width;
    }
    if (area.entryLimit > 0)
        addEntriesLeft(*row, area.entryLimit - valueAt(_user.adventure.adventureLimits, area.id),
                       right);
    if (entry.end > now) {
        entry.minutes = addMinutesLeft(*row);
        showMinutesLeft(entry.minutes, entry.end, now);
    }
    return row;
}

// Counts the row's minutes down, and locks an area whose opened time is over.
void EventAreaSelect::resetCellSpriteTime(Entry& entry, std::time_t now)
{
    if (entry.minutes) showMinutesLeft(entry.minutes, entry.end, now);
    if (entry.lock != Entry::Opened || entry.end > now) return;
    entry.lock = Entry::Locked;
    _list->reload();
}

// --- Entering and opening

void EventAreaSelect::choose(const Entry& entry)
{
    playSound(sound::kPress);
    const _AreaData& area = *entry.area;
    _record.selectAreaId = area.id;
    if (entry.lock != Entry::Locked) return goDungeonSelect();
    if (canPayOpenCost(_user, area)) return viewUseOpenItemPopup(area);
    viewItemShortage(area);
}

void EventAreaSelect::viewItemShortage(const _AreaData& area)
{
    viewCosts(popupText("UseAreaOpenItemShortage"), whiteText(11), createUseItemStr(_user, area),
              kShortCostPart);
    awaitButtons({PopUpButton::Close});
}

// An area that opens for one run is paid for when the run is over.
void EventAreaSelect::viewUseOpenItemPopup(const _AreaData& area)
{
    const std::string costs = createUseItemStr(_user, area);
    if (area.openType == define("AREA_OPEN_TYPE_TIME_RELEASE")) {
        viewCosts(CPPMyStd::strReplace(popupText("UseAreaOpenItemCheck"), "%time%",
                                       durationText(area.openSeconds)),
                  kOpeningStyle, costs, kCostPart);
        awaitButtons({PopUpButton::Use, PopUpButton::Cancel},
                     {this, [this, &area] { openForAWhile(area); }});
        return;
    }
    viewCosts(popupText("UseAreaOpenItemCheckEachTime"), kOpeningStyle, costs, kCostPart);
    const bool opensEachTime = area.openType == define("AREA_OPEN_TYPE_EACH_TIME");
    awaitButtons({PopUpButton::Next},
                 opensEachTime ? Call<>{this, [this] { goDungeonSelect(); }} : Call<>{});
}

void EventAreaSelect::openForAWhile(const _AreaData& area)
{
    _user.adventure.consumeAreaOpenItem(area.id, area.openType);
    connecting(this)
        .until([this] { return _user.adventure.checkConsumeAreaOpenItem(); })
        .then([this] { goDungeonSelect(); });
}

void EventAreaSelect::goDungeonSelect()
{
    _record.eventDungeonFlag = true;
    openScreen(place::kDungeonSelect);
}
