#include "GameLibs/UserData/UserAdventure.h"

#include <algorithm>
#include <iterator>
#include <string>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/AdventureRules.h"
#include "GameLibs/UserData/Rules/AreaRules.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/UserData/Rules/Rewards.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Log.h"

namespace {

// Clearing the area at index n grants the title kFirstTitle + n.
constexpr unsigned kTitledAreas[] = {3,  7,  11, 16, 19, 25, 28, 31, 34,
                                     37, 40, 43, 47, 51, 56, 62, 66};
constexpr unsigned kFirstTitle = 1001;

constexpr int kSpecialTalkLevel = 21;

// --- The saved files of a run. The first file marks that a run exists, so that an interrupted
// deletion leaves no run. The entry's data is written before that file.

constexpr const char* kRunFiles[] = {
    savedFile::kRunDungeon,       savedFile::kRunStagesWon,      savedFile::kRunCode,
    savedFile::kRunStageBonus,    savedFile::kRunArea,           savedFile::kRunGuest,
    savedFile::kRunExperience,    savedFile::kRunBoxes,          savedFile::kRunBackground,
    savedFile::kRunIsEvent,       savedFile::kRunButtons,        savedFile::kRunQuest,
    savedFile::kRunSecondButtons, savedFile::kRunTechnical,      savedFile::kRunEntry,
    savedFile::kRunEnemyHits,     savedFile::kRunLastEnemyAction};

// "11:45:120_12:1:0": the unique id, level and experience of each member.
std::string writeParty(const UserData& user, bool second)
{
    std::string text;
    for (const unsigned slot : user.parties.data().row(second)) {
        const unsigned uniqueId = memberIn(slot);
        if (uniqueId == 0) continue;
        const _UserMonsterData& monster = user.monsters.find(uniqueId);
        text += (text.empty() ? "" : "_") + std::to_string(uniqueId) + ":" +
                std::to_string(monster.level) + ":" + std::to_string(monster.exp);
    }
    return text;
}

EntryMonsters readParty(const std::string& parties, std::size_t index)
{
    EntryMonsters party;
    for (const Row& monster : Row(parties, ",").rows(index, "_", ":")) {
        party[monster.id(0)] = {.level = monster.number(1), .exp = monster.number(2)};
    }
    return party;
}

// --- Prices

void pay(UserData& user, const Goods& price)
{
    if (isRewardKind(price.kind, "GAME_MONEY")) addGold(user.me, -price.id);
    if (isRewardKind(price.kind, "REAL_MONEY")) addStoneNum(user.me, -price.id);
    if (isRewardKind(price.kind, "ITEM"))
        user.items.setItemData(static_cast<unsigned>(price.id), -price.count);
}

std::string areaField(unsigned areaId)
{
    return "&area_id=" + std::to_string(areaId);
}

// "1:3_2:0": stages, and a number for each.
EventSeries::Stages readStages(const Row& record, std::size_t column)
{
    EventSeries::Stages stages;
    for (const Row& stage : record.rows(column, "_", ":")) {
        stages[stage.id(0)] = stage.id(1);
    }
    return stages;
}

}  // namespace

// --- Loading

void UserAdventure::select(bool ignoresCommonProcessing)
{
    UserTable::select(ignoresCommonProcessing);
    _eventDungeons.ask();
    selectEventRankingPoint();
    selectEventSeriesData();
    _limits.ask();
}

bool UserAdventure::checkSelect()
{
    // The events' dungeons are added to the other dungeons, which must have arrived first.
    return UserTable::checkSelect() && checkEventDungeonStateSelectRequestData() &&
           checkSelectEventRankingPoint() && checkSelectEventSeriesData() &&
           checkSelectAdventureLimit();
}

void UserAdventure::read(const Reply& reply)
{
    engine::log("ダンジョン状態取得中");
    adventureData.dungeonStates.clear();
    adventureData.clearAreaIds.clear();
    adventureData.clearContinentIds.clear();
    readDungeons(reply);
}

void UserAdventure::readDungeons(const Reply& reply)
{
    const int clear = define("USER_ADVENTURE_STATE_CLEAR");
    for (const Row& record : reply.records(3)) {
        const unsigned dungeonId = record.id(1);
        const int state = record.number(2);
        adventureData.dungeonStates[dungeonId] = state;
        if (state == clear) checkClearArea(adventureData, _master, dungeonId);
    }
}

bool UserAdventure::checkEventDungeonStateSelectRequestData()
{
    return _eventDungeons.check([this](const Reply& reply) {
        engine::log("イベントダンジョン状態取得中");
        readDungeons(reply);
    });
}

bool UserAdventure::checkSelectAdventureLimit()
{
    return _limits.check([this](const Reply& reply) {
        adventureLimits.clear();
        for (const Row& area : reply.rows(2, "@", ":")) {
            adventureLimits[area.id(0)] = area.number(1);
        }
    });
}

bool UserAdventure::checkSelectEventRankingPoint()
{
    return _points.check([this](const Reply& reply) {
        eventRankingPoints.clear();
        for (const Row& record : reply.records(3)) {
            eventRankingPoints[record.id(0)] = {.held = record.number(1),
                                                .total = record.number(2)};
        }
    });
}

bool UserAdventure::checkSelectEventSeriesData()
{
    return _series.check([this](const Reply& reply) {
        eventSeries = {};
        for (const Row& record : reply.records(3)) {
            eventSeries.clears[record.id(1)] = readStages(record, 2);
            eventSeries.shown[record.id(1)] = readStages(record, 3);
        }
    });
}

// --- Dungeons

bool UserAdventure::isCleared(unsigned dungeonId) const
{
    return dungeonState(dungeonId) == define("USER_ADVENTURE_STATE_CLEAR");
}

unsigned UserAdventure::chosenRankingId() const
{
    return static_cast<unsigned>(_user.master.areas.find(adventureData.selectAreaId).rankingId);
}

void UserAdventure::setDungeonState(unsigned dungeonId, int state)
{
    adventureData.dungeonStates[dungeonId] = state;
    if (state != define("USER_ADVENTURE_STATE_CLEAR")) return;

    // Lists that have changed are shown from their beginning.
    const _AreaData& area = _master.areas.find(_master.dungeons.find(dungeonId).area);
    adventureData.dungeonListDepths[area.id] = 0;
    const bool isFirstClear = checkClearArea(adventureData, _master, dungeonId);
    addAreaTitle(area.id, isFirstClear);
    if (!isFirstClear) return;
    for (auto& [continent, depth] : adventureData.areaListDepths) {
        depth = 0;
    }

    if (area.finalDungeon == dungeonId) adventureData.areaFinalClearFlag = true;
}

void UserAdventure::addAreaTitle(unsigned areaId, bool isFirstClear)
{
    const auto titled = std::ranges::find(kTitledAreas, areaId);
    if (titled == std::end(kTitledAreas) || !adventureData.clearAreaIds.contains(areaId)) return;
    // Later clears send a title that the server missed at the first one.
    _user.titles.addTitleData(kFirstTitle + static_cast<unsigned>(titled - kTitledAreas), true,
                              !isFirstClear);
}

// --- Areas

bool UserAdventure::hasEntriesLeft(unsigned areaId) const
{
    const int limit = _master.areas.find(areaId).entryLimit;
    return limit == 0 || valueAt(adventureLimits, areaId) < limit;
}

void UserAdventure::updateAdventureLimit(unsigned areaId)
{
    if (_master.areas.find(areaId).entryLimit == 0) return;
    ++adventureLimits[areaId];
    _entry.ask(areaField(areaId));
}

void UserAdventure::consumeAreaOpenItem(unsigned areaId, int openType)
{
    const _AreaData& area = _master.areas.find(areaId);
    if (area.openType <= 0 || area.openType != openType || area.openCost.empty()) return;
    if (openType == define("AREA_OPEN_TYPE_TIME_RELEASE")) {
        const std::time_t until = openedUntil(_user, area).value_or(0);
        if (until < GameData::getInstance().getSystemTime()) _opening.ask(areaField(areaId));
        return;
    }
    for (const Goods& price : area.openCost) {
        pay(_user, price);
    }
    _entryPrice.ask(areaField(areaId));
}

bool UserAdventure::checkConsumeAreaOpenItem()
{
    const auto reload = [this](const Reply& reply) {
        LoadQueue::Tables changed;
        const auto hasChanged = [&reply](std::size_t field) {
            return reply.flag(field) || !reply.isWhole();
        };
        if (hasChanged(1)) changed.push_back(&_user.dataColumns);
        if (hasChanged(2)) changed.push_back(&_user.weapons);
        if (hasChanged(3)) changed.push_back(&_user.items);
        changed.push_back(&_user.items.effects);
        _paidTables.start(changed);
    };
    return _opening.check(reload) && _paidTables.check();
}

Request UserAdventure::runCost(const char* path, const char* tag)
{
    return {.path = path,
            .tag = tag,
            .reply = Content::none(),
            .awaited = false,
            .ignoresCommonProcessing = true};
}

void UserAdventure::checkRunCosts()
{
    _entry.check([this](const Reply& reply) {
        if (!reply.isBookable()) _limits.ask();
    });
    checkSelectAdventureLimit();
    _entryPrice.check([this](const Reply& reply) {
        if (reply.isBookable()) return;
        adventureData.clearStonesLoaded = true;
        _pricedTables.start({&_user.dataColumns, &_user.items});
    });
    _pricedTables.check();
}

// --- Talks

void UserAdventure::checkDungeonClearDialog(unsigned dungeonId)
{
    if (!_master.dialogues.find(DialogMaster::DungeonClear, dungeonId).empty())
        occurDialogs.push_back({DialogMaster::DungeonClear, dungeonId});
}

void UserAdventure::checkLvUpDialog(int firstLevel, int lastLevel)
{
    const auto isReached = [&](int level) { return firstLevel <= level && level <= lastLevel; };
    for (std::size_t i = 0; i < DialogMaster::kLevels.size(); ++i) {
        if (isReached(DialogMaster::kLevels[i]))
            occurDialogs.push_back({DialogMaster::LevelUp, static_cast<unsigned>(i + 1)});
    }
    if (isReached(kSpecialTalkLevel)) occurDialogs.push_back({DialogMaster::Special, 1});
}

// --- The run

void UserAdventure::setEntryData(int cost, bool twoParties)
{
    const _UserBaseData& me = _user.me;
    const bool isResumed = DatFileUtil::isAdventureRunning();

    if (!isResumed || !CPPMyStd::readRecord(savedFile::kRunEntry, adventureData.entrySnapshot)) {
        adventureData.entrySnapshot = {
            .gold = me.gold,
            .level = me.level,
            .exp = me.exp,
            .expTarget = _master.experience.at(me.level),
            .actionPoints = me.actionPoints,
            .actionPointMax = me.actionPointMax,
            .cost = cost,
            .recoveredAt = static_cast<std::uint32_t>(me.recoveredAt),
            .unionRoom = _user.levels.unionRoom(me.level),
            .heroGauge = _user.levels.heroGauge(me.level),
        };
        CPPMyStd::writeRecord(savedFile::kRunEntry, adventureData.entrySnapshot);
    }

    std::string parties = isResumed ? CPPMyStd::readFile(savedFile::kRunParties).value_or("") : "";
    if (readParty(parties, 0).empty()) {
        parties = writeParty(_user, false) + (twoParties ? "," + writeParty(_user, true) : "");
        engine::log("save entry monster : %s", parties.c_str());
        CPPMyStd::writeFile(savedFile::kRunParties, parties);
    }
    adventureData.entryMonsters = readParty(parties, 0);
    adventureData.subEntryMonsters = readParty(parties, 1);
}

std::vector<GetTreasureData> UserAdventure::getTreasureData(unsigned endStage) const
{
    std::vector<GetTreasureData> treasures;
    for (const StageResultData& stage : adventureData.stageResults) {
        if (endStage != 0 && stage.id >= endStage) continue;
        treasures.insert(treasures.end(), stage.treasures.begin(), stage.treasures.end());
    }
    return treasures;
}

void UserAdventure::allDeleteAdventure()
{
    for (const char* file : kRunFiles) {
        CPPMyStd::deleteFile(file);
    }
}
