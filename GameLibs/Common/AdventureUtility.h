#pragma once

#include <vector>

#include "Classes/MasterData/AreaData.h"
#include "Classes/MasterData/DialogData.h"
#include "Classes/MasterData/DungeonData.h"
#include "GameLibs/GameData/Place.h"
#include "GameLibs/GameData/SettlementData.h"
#include "engine/Node.h"

class UserData;
class ViewAnime;

// Music, costs, stage and popups that the adventure's lists, the battle, its results and the story
// share. The rules that need no screen are in UserData/Rules/AreaRules.h.
namespace AdventureUtility {

// Plays a dungeon's music: that of its hero, of its boss, or of its ordinary stages.
void callDefaultSound(const DungeonData& dungeon, bool isBoss = false, bool isHeroBattle = false);

// --- Action points

// The boosts of all packs that the player has now.
AppPackData activePack();
// A dungeon's cost in action points, after the area's campaign and the player's packs.
int calculateUseActpt(unsigned areaId, int cost);
// The chosen dungeon's cost. In a monsters' quest it is the master's figure, whatever campaigns and
// packs there are.
int runCost(const UserData& user);

// --- After a run

// The list to which the player returns.
Place getReturnSelectScene(const UserData& user);
// The talk after the dungeon just played: a quest's, a series' step's or an event's. May be empty.
const std::vector<_DialogData>& afterDungeonLines(const UserData& user);

// --- The stage

inline constexpr unsigned kPreparationBackground = 102;  // guest list, start check, quests
inline constexpr unsigned kEventBackground = 104;
// Puts the selected party and the hero on the stage, in place of all other characters.
void showPartyAndHero(ViewAnime& stage);
// Adds the line "〜アンデッド限定〜" over the stage, if the area has a member restriction.
void createMemberRestrictView(engine::Node& screen, const _AreaData& area);

// --- Popups

// True when the player has more monsters than the box holds.
bool checkMonsterOver(const UserData& user);
// Says how many monsters are too many. Each of its buttons leads to the land.
void viewMonsterOverPopUp();

// The popups with which a list opens, in this order, as far as each applies.
enum class EntryPopup { AreaRelease, GuestReward, MonsterOver };
// Shows these popups from `first` on, one after the other. Returns false when none applies.
bool viewEntryPopups(engine::Node& screen, EntryPopup first);

}  // namespace AdventureUtility
