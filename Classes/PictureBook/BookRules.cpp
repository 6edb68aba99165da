#include "Classes/PictureBook/BookRules.h"

#include <algorithm>
#include <utility>

#include "GameLibs/GameData/Records.h"

namespace {

constexpr unsigned kLeastToBeComplete = 3;  // difficulties; a shorter quest may get more

bool isTribe(int type)
{
    return type >= 1 && type <= kLastTribe;
}

}  // namespace

// --- Monsters

std::vector<MonsterGroup> filterGroups(const MonsterRecords& monsters,
                                       const std::set<unsigned>& registered, HiddenTribes hidden)
{
    std::set<unsigned> all;
    for (const auto& [id, monster] : monsters) {
        if (monster.kind == _CharacterData::kListedKind) all.insert(monster.group);
    }
    std::vector<MonsterGroup> groups;
    for (const unsigned id : all) {
        const int type = valueAt(monsters, id).type;
        if (isTribe(type) && hidden[static_cast<std::size_t>(type)]) continue;
        groups.push_back({id, type, registered.contains(id)});
    }
    return groups;
}

void sortGroups(std::vector<MonsterGroup>& groups, GroupOrder order)
{
    // The descending order alone begins with a seventh type.
    const int lastType = order == GroupOrder::Descending ? kLastTribe + 1 : kLastTribe;
    std::erase_if(groups, [lastType](const MonsterGroup& group) {
        return group.type < 1 || group.type > lastType;
    });
    std::ranges::stable_sort(groups, {}, [order](const MonsterGroup& group) {
        return std::pair(order == GroupOrder::RegisteredFirst && !group.isRegistered,
                         order == GroupOrder::Descending ? -group.type : group.type);
    });
}

std::vector<unsigned> groupMembers(const MonsterRecords& monsters, unsigned group)
{
    std::vector<unsigned> members;
    for (const auto& [id, monster] : monsters) {
        if (monster.kind == _CharacterData::kListedKind && monster.group == group)
            members.push_back(id);
    }
    return members;
}

// --- Quests

std::vector<unsigned> orderQuests(std::vector<unsigned> quests, const MonsterRecords& monsters,
                                  int firstTribe)
{
    std::erase_if(quests, [&](unsigned id) { return !isTribe(valueAt(monsters, id).type); });
    std::ranges::sort(quests, {}, [&](unsigned id) {
        const int type = valueAt(monsters, id).type;
        return std::pair(type == firstTribe ? 0 : type, id);
    });
    return quests;
}

QuestProgress findQuestProgress(const MonstersQuestMaster::Difficulties& difficulties,
                                const UserMonstersQuestData& quest,
                                const UserMonstersQuest::Stages& stages)
{
    const auto count = static_cast<unsigned>(difficulties.size());
    if (quest.allCleared && count >= kLeastToBeComplete) return {.isComplete = true};

    const bool hasStagesLeft = valueAt(stages, quest.difficulty).cleared <
                               valueAt(difficulties, quest.difficulty).dungeons.size();
    const int cap = valueAt(difficulties, 1).maxDifficulty;
    const unsigned total = cap > 0 ? static_cast<unsigned>(cap) : count;
    const unsigned shown = std::min(quest.difficulty - (hasStagesLeft ? 1 : 0), total);
    return {.shown = shown, .total = total, .isOpen = hasStagesLeft && !(shown == 1 && total == 1)};
}

bool isQuestTalkOpen(const _DialogSubData& talk, const UserMonstersQuest::Stages& stages)
{
    const UserMonstersQuestStageData& done =
        valueAt(stages, static_cast<unsigned>(talk.difficulty));
    if (talk.type == talkScene::kEntry) return std::cmp_greater_equal(done.entries, talk.stage);
    return (talk.type == talkScene::kBoss || talk.type == talkScene::kClear) &&
           std::cmp_greater_equal(done.cleared, talk.stage);
}
