#pragma once

#include <bitset>
#include <map>
#include <vector>

#include "Classes/MasterData/CharacterData.h"
#include "Classes/MasterData/DialogSubData.h"
#include "Classes/MasterData/MonstersQuestMaster.h"
#include "GameLibs/UserData/UserMonstersQuest.h"

// What the picture book's monster and quest pages list, in which order, and what is open.

using MonsterRecords = std::map<unsigned, _CharacterData>;

// --- Monsters

// A family of monsters in the list; its id is that of the monster that stands for it.
struct MonsterGroup
{
    unsigned id = 0;
    int type = 0;
    bool isRegistered = false;  // the player has obtained one of its members
};

// The groups of the book's monsters, by id, without those of a hidden tribe.
std::vector<MonsterGroup> filterGroups(const MonsterRecords& monsters,
                                       const std::set<unsigned>& obtained, std::bitset<7> hidden);

// As the sort menu numbers them.
enum class GroupOrder { RegisteredFirst = 1, Ascending, Descending };
// Orders by tribe, keeping the order within a tribe, and drops the groups of other types.
void sortGroups(std::vector<MonsterGroup>& groups, GroupOrder order);

std::vector<unsigned> groupMembers(const MonsterRecords& monsters, unsigned group);

// --- Quests

inline constexpr int kLastTribe = 6;

// The quests of `firstTribe`, then those of the other tribes in their order. A dark monster's quest
// is left out.
std::vector<unsigned> orderQuests(std::vector<unsigned> quests, const MonsterRecords& monsters,
                                  int firstTribe);

// What a quest's button shows.
struct QuestProgress
{
    bool isComplete = false;  // the clear mark stands in place of the two numbers
    unsigned shown = 0;       // difficulties done
    unsigned total = 0;
    bool isOpen = false;
    bool operator==(const QuestProgress&) const = default;
};
QuestProgress findQuestProgress(const MonstersQuestMaster::Difficulties& difficulties,
                                const UserMonstersQuestData& quest,
                                const UserMonstersQuest::Stages& stages);

// The talk before a stage opens when the stage is entered, the others when it is cleared.
bool isQuestTalkOpen(const _DialogSubData& talk, const UserMonstersQuest::Stages& stages);
