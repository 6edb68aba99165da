#include "Classes/Battle/BattleTalks.h"

#include <algorithm>

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/Rules/AreaRules.h"
#include "GameLibs/UserData/UserData.h"

namespace {

// The entered run, looked up once.
struct Run
{
    const UserData& user;
    const GameData& game;
    const UserAdventureData& data = user.adventure.adventureData;
    const _AreaData& area = user.master.areas.find(data.selectAreaId);
    const DungeonData& dungeon = user.master.dungeons.find(data.selectDungeonId);

    bool isSeries() const { return area.seriesParent != 0; }
    const EventAdventureData& series() const { return game.events.getEventData(area.seriesParent); }
    unsigned seriesClears(unsigned stage) const
    {
        return valueAt(valueAt(user.adventure.eventSeries.clears, area.seriesParent), stage);
    }
};

const std::vector<_DialogData>& eventLines(const Run& run, unsigned scene)
{
    const unsigned stage = run.dungeon.series;
    const unsigned id = run.isSeries()
                            ? findSeriesTalk(run.series(), stage, run.seriesClears(stage) + 1)
                            : run.area.id;
    return run.game.events.getEventDialogData(id, scene);
}

// Whether the player has met a hero, or a rare monster, that the server lists for the area.
bool hasMet(const Run& run, bool rareMonster)
{
    return std::ranges::any_of(run.game.settings.rareCharaList, [&](const auto& listed) {
        return listed.areaId == run.area.id && listed.rareKind == (rareMonster ? 1 : 0) &&
               run.user.rareCharacters.records().contains(listed.charaId);
    });
}

BattleTalk skipDialogDecision(const Run& run, const std::vector<_DialogData>& lines, bool isKnown)
{
    return {lines, isKnown && run.user.settings.repeatDialogues == 0};
}

bool eventSeriesComplete(const Run& run)
{
    return std::ranges::all_of(run.series().seriesStages, [&](const auto& entry) {
        const auto& [number, stage] = entry;
        const unsigned clears = run.seriesClears(number);
        const bool isPlayed = static_cast<int>(number) == run.dungeon.series;
        return isPlayed ? clears + 1 == stage.stageCount : clears >= stage.stageCount;
    });
}

bool questFinal(const Run& run)
{
    const auto& difficulties =
        run.user.master.monstersQuests.getMonstersQuestDataTribeGroup(run.data.monstersQuestTribe);

    return difficulties.size() == run.data.monstersQuestDifficulty && isLastQuestStage(run.user);
}

}  // namespace

BattleTalk entryTalk(const UserData& user, const GameData& game)
{
    const Run run{user, game};
    if (run.data.monstersQuestFlag) {
        const UserMonstersQuestStageData& progress =
            user.monstersQuest.getUserMonstersQuestStageData(run.data.monstersQuestTribe,
                                                             run.data.monstersQuestDifficulty);
        return skipDialogDecision(run, valueAt(user.master.monstersQuests.talks, talkScene::kEntry),
                                  progress.cleared == progress.entries);
    }
    if (!run.data.eventDungeonFlag) return {};
    return skipDialogDecision(run, eventLines(run, talkScene::kEntry), !run.data.firstEntryFlag);
}

BattleTalk encounterTalk(const UserData& user, const GameData& game, Encounter encounter)
{
    const Run run{user, game};
    const bool rare = encounter == Encounter::RareMonster;
    if (run.data.eventDungeonFlag && !run.data.monstersQuestFlag) {
        const bool boss = encounter == Encounter::Boss;
        const bool isKnown = run.isSeries() ? rare && !run.data.firstEntryFlag
                             : boss         ? user.adventure.isCleared(run.dungeon.id)
                                            : hasMet(run, rare);
        const unsigned scene = boss   ? talkScene::kBoss
                               : rare ? talkScene::kRareMonster
                                      : talkScene::kHero;
        return skipDialogDecision(run, eventLines(run, scene), isKnown);
    }
    if (rare) return {};
    if (run.data.monstersQuestFlag)
        return {valueAt(user.master.monstersQuests.talks, talkScene::kBoss)};

    const DialogMaster& talks = user.master.dialogues;
    if (encounter == Encounter::Hero) {
        const auto hero = static_cast<unsigned>(run.dungeon.heroDialogue);
        return skipDialogDecision(run, talks.find(DialogMaster::Hero, hero),
                                  user.rareCharacters.records().contains(hero));
    }
    return skipDialogDecision(run, talks.find(DialogMaster::Boss, run.dungeon.id),
                              user.adventure.isCleared(run.dungeon.id));
}

bool isLastQuestStage(const UserData& user)
{
    const UserAdventureData& run = user.adventure.adventureData;
    const auto& difficulty = user.master.monstersQuests.getMonstersQuestDataTribeGroup(
        run.monstersQuestTribe, run.monstersQuestDifficulty);
    return run.monstersQuestStage + 1 >= difficulty.dungeons.size();
}

bool completesArea(const UserData& user, const GameData& game)
{
    const Run run{user, game};
    if (user.adventure.isCleared(run.dungeon.id)) return false;
    if (run.isSeries()) return eventSeriesComplete(run);
    if (run.data.monstersQuestFlag) return questFinal(run);
    if (run.area.clearKind == _AreaData::kLastDungeon)
        return run.area.finalDungeon == run.dungeon.id;
    return run.area.clearKind == _AreaData::kEveryDungeon &&
           std::ranges::all_of(run.area.dungeons, [&](unsigned id) {
               return id == run.dungeon.id || user.adventure.isCleared(id);
           });
}
