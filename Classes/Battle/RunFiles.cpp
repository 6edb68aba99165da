#include "Classes/Battle/RunFiles.h"

#include <algorithm>
#include <cstdint>
#include <string>

#include "GameLibs/Common/BattleItem.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/Rules/RunCode.h"
#include "GameLibs/UserData/Rules/TouchActions.h"
#include "GameLibs/UserData/UserData.h"

using CPPMyStd::writeFile;
using CPPMyStd::writeRecord;

namespace {

static_assert(sizeof(TechnicalSetting) == 16);

template <class Record>
Record read(const char* file, Record otherwise = {})
{
    CPPMyStd::readRecord(file, otherwise);
    return otherwise;
}

std::string readText(const char* file)
{
    return CPPMyStd::readFile(file).value_or("");
}

// --- The guest and the quest

std::string guestText(const _GuestUserData& guest)
{
    const _UserMonsterData& leader = guest.leader;
    using Numbers = std::initializer_list<std::int64_t>;
    return CPPMyStd::join(Numbers{leader.monsterId, leader.level, leader.exp, leader.plus,
                                  leader.skillId, leader.weaponId, leader.guardId, guest.ownId}) +
           "," + guest.name + "," + CPPMyStd::join(Numbers{guest.titleId, guest.monstersQuestStep});
}

// A resumed guest has no equipment, and a level only when the start has met him again. The file
// doesn't say whether he is a member of the union, and the start loads only some members of a large
// one: there he counts as one, and isn't asked to join.
_GuestUserData friendDataLoad(const UserUnion& unions)
{
    const std::string text = readText(savedFile::kRunGuest);
    const Row values(text, ",");
    _GuestUserData guest;
    guest.leader = {.monsterId = values.id(0),
                    .level = values.number(1),
                    .exp = values.number(2),
                    .plus = values.number(3),
                    .skillId = values.id(4),
                    .weaponId = values.id(5),
                    .guardId = values.id(6)};
    guest.ownId = values.id(7);
    guest.name = values.text(8);
    guest.titleId = values.id(9);
    guest.monstersQuestStep = values.number(10);
    const UserUnion::Players& members = unions.friends();
    guest.friendFlag = std::ssize(members) < unions.friendTotal() ||
                       std::ranges::count(members, guest.ownId, &_GuestUserData::ownId) > 0;
    const auto met = std::ranges::find(unions.others(), guest.ownId, &_GuestUserData::ownId);
    if (met != unions.others().end()) guest.level = met->level;
    return guest;
}

std::string questText(const UserAdventureData& run)
{
    return CPPMyStd::join(std::array{run.monstersQuestFlag ? 1u : 0u, run.monstersQuestTribe,
                                     run.monstersQuestDifficulty, run.monstersQuestStage});
}

void monsterQuestLoad(UserAdventureData& run)
{
    const std::string text = readText(savedFile::kRunQuest);
    const Row values(text, ",");
    run.monstersQuestFlag = values.flag(0);
    run.monstersQuestTribe = values.id(1);
    run.monstersQuestDifficulty = values.id(2);
    run.monstersQuestStage = values.id(3);
}

// --- Resuming

void adventureLoad(UserAdventureData& run)
{
    run.selectDungeonId = read<std::uint32_t>(savedFile::kRunDungeon);
    run.selectAreaId = read<std::uint32_t>(savedFile::kRunArea);
    run.selectContinentId = read<std::uint32_t>(savedFile::kRunBackground);
    run.eventDungeonFlag = read<std::uint8_t>(savedFile::kRunIsEvent) != 0;
    run.stageBonus = stageBonusOf(read<std::int32_t>(savedFile::kRunStageBonus));
}

RunProgress progressLoad()
{
    const std::string boxes = readText(savedFile::kRunBoxes);
    const Row counts(boxes, ",");
    const battle::EnemyCounters fresh;
    return {.condition = read<battle::BattleCondition>(savedFile::kRunCondition),
            .counters = {read(savedFile::kRunEnemyHits, fresh.hitCount),
                         read(savedFile::kRunLastEnemyAction, fresh.lastActionCount)},
            .stageNo = read<std::int32_t>(savedFile::kRunStagesWon),
            .expTotal = read<std::int32_t>(savedFile::kRunExperience),
            .treasureCounts = {counts.number(0), counts.number(1), counts.number(2)}};
}

// A stage's boxes and experience are saved before the stage is saved as won. After a kill in
// between the stage is fought again, and must not count twice.
void dropUnwonLoot(RunProgress& progress, const std::vector<StageResultData>& stages)
{
    std::int64_t exp = 0;
    decltype(progress.treasureCounts) boxes{};
    for (int stage = 0; stage < std::min<int>(progress.stageNo, std::ssize(stages)); ++stage) {
        exp += stages[stage].exp;
        for (const GetTreasureData& box : stages[stage].treasures) {
            if (box.boxKind >= 1 && box.boxKind <= std::ssize(boxes)) ++boxes[box.boxKind - 1];
        }
    }
    progress.expTotal = static_cast<int>(std::min<std::int64_t>(progress.expTotal, exp));
    for (std::size_t kind = 0; kind < boxes.size(); ++kind) {
        progress.treasureCounts[kind] = std::min(progress.treasureCounts[kind], boxes[kind]);
    }
}

// The entry values and the buttons come from the files that the entry has written.
void enterInit(UserData& user, SettingTables& settings, bool twoParties)
{
    UserAdventureData& run = user.adventure.adventureData;
    run.useSubParty = twoParties;
    user.adventure.setEntryData(user.master.dungeons.find(run.selectDungeonId).actionPoints,
                                twoParties);
    setTouchAction(user, settings, [](int low, int high) { return CPPMyStd::randInt(low, high); });
    CPPMyStd::readRecord(savedFile::kRunTechnical, settings.technicalSetting);
}

}  // namespace

std::optional<RunProgress> RunFiles::resume()
{
    if (!DatFileUtil::isAdventureRunning()) return {};

    UserData& user = UserData::getInstance();
    UserAdventureData& run = user.adventure.adventureData;
    RunProgress progress = progressLoad();
    adventureLoad(run);
    readRunCode(savedRunCode(), run);
    run.guestData = friendDataLoad(user.unions);
    monsterQuestLoad(run);
    enterInit(user, GameData::getInstance().settings, progress.condition.technicalStage != 0);
    dropUnwonLoot(progress, run.stageResults);
    return progress;
}

// --- Saving

void RunFiles::battleSaveInit(const RunProgress& progress)
{
    const UserAdventureData& run = UserData::getInstance().adventure.adventureData;
    // A kill may have cut the deletion of the last run short.
    if (!DatFileUtil::isAdventureRunning()) {
        deleteCounters();
        CPPMyStd::deleteFile(savedFile::kRunTechnical);
    }

    battleSave(progress);
    saveTreasureCounts(progress);
    writeRecord(savedFile::kRunStageBonus, run.stageBonus);
    writeRecord(savedFile::kRunArea, run.selectAreaId);
    writeRecord(savedFile::kRunBackground, run.selectContinentId);
    writeRecord(savedFile::kRunIsEvent, run.eventDungeonFlag);
    writeFile(savedFile::kRunGuest, guestText(run.guestData));
    writeFile(savedFile::kRunCode, run.entryCode + "&");
    writeFile(savedFile::kRunQuest, questText(run));
    if (progress.condition.technicalStage)
        writeRecord(savedFile::kRunTechnical, GameData::getInstance().settings.technicalSetting);
    writeFile(savedFile::kRunVersion, ObjCMyStd::getPList());
    // Last, because this file says that there is a run.
    writeRecord(savedFile::kRunDungeon, run.selectDungeonId);
}

void RunFiles::battleSave(const RunProgress& progress)
{
    saveCondition(progress);
    writeRecord(savedFile::kRunStagesWon, progress.stageNo);
}

void RunFiles::saveCondition(const RunProgress& progress)
{
    writeRecord(savedFile::kRunCondition, progress.condition);
    writeRecord(savedFile::kRunExperience, progress.expTotal);
}

void RunFiles::saveTreasureCounts(const RunProgress& progress)
{
    writeFile(savedFile::kRunBoxes, CPPMyStd::join(progress.treasureCounts));
}

void RunFiles::saveCounters(const RunProgress& progress)
{
    writeRecord(savedFile::kRunEnemyHits, progress.counters.hitCount);
    writeRecord(savedFile::kRunLastEnemyAction, progress.counters.lastActionCount);
}

void RunFiles::deleteCounters()
{
    CPPMyStd::deleteFile(savedFile::kRunEnemyHits);
    CPPMyStd::deleteFile(savedFile::kRunLastEnemyAction);
}

void RunFiles::saveSpeedUp()
{
    const int effect = BattleItem::speedUpType();
    if (!BattleItem::getInstance().isAbleBattleItemEffect(effect)) return;
    const UserData& user = UserData::getInstance();
    std::int64_t owned = 0;
    for (const auto& [itemId, count] : user.items.getHaveItemDataMap(_ItemData::SpecialItem)) {
        if (user.master.items.find(itemId).category == effect) owned += count;
    }
    if (owned >= 2)
        writeRecord(savedFile::kSpeedUp, effect);
    else
        CPPMyStd::deleteFile(savedFile::kSpeedUp);
}
