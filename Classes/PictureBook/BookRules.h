#pragma once

#include <bitset>
#include <map>
#include <set>
#include <vector>

#include "Classes/MasterData/CharacterData.h"
#include "Classes/MasterData/DialogSubData.h"
#include "Classes/MasterData/MonstersQuestMaster.h"
#include "GameLibs/UserData/UserMonstersQuest.h"

// The entries of the picture book's monster and quest pages: their order, and which are open.

using MonsterRecords = std::map<unsigned, _CharacterData>;

inline constexpr int kLastTribe = 6;
using HiddenTribes = std::bitset<kLastTribe + 1>;  // by tribe, from 1

// --- Monsters

// A family of monsters in the list; its id is that of the monster that stands for it.
struct MonsterGroup
{
    unsigned id = 0;
    int type = 0;
    bool isRegistered = false;  // the player has obtained one of its members
};

// The groups of the book's monsters, by id, without those of a hidden tribe. `registered` has the
// groups of which the player has obtained a member.
std::vector<MonsterGroup> filterGroups(const MonsterRecords& monsters,
                                       const std::set<unsigned>& registered, HiddenTribes hidden);

// The values are the numbers of the sort menu's rows.
enum class GroupOrder { RegisteredFirst = 1, Ascending, Descending };
// Orders by tribe, keeping the order within a tribe, and drops the groups of other types.
void sortGroups(std::vector<MonsterGroup>& groups, GroupOrder order);

std::vector<unsigned> groupMembers(const MonsterRecords& monsters, unsigned group);

// --- Quests

// The quests of `firstTribe`, then those of the other tribes in their order. A dark monster's quest
// is left out.
std::vector<unsigned> orderQuests(std::vector<unsigned> quests, const MonsterRecords& monsters,
                                  int firstTribe);

// The marks on a quest's button.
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
