#pragma once

#include <string>
#include <vector>

#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/Widgets/TextStyle.h"

class UserData;
struct DungeonData;

// The background, characters and titles of a run, for the screens before the battle and the battle.

// Shows the chosen dungeon's background on the tall stage.
void showBattlefield(ViewAnime& stage, const UserData& user);

// The monsters of the main or the second party, in slots 1 to 4 and without places.
std::vector<Cast> castOfParty(const UserData& user, bool second);
// The chosen guest in its slot, without a place. The id is 0 when there is no guest.
Cast castOfGuest(const UserData& user);
// Adds the hero, the main or second party and the guest, out of sight to the left of the stage.
void characterViewInit(ViewAnime& stage, const UserData& user, bool second = false);

// The name of the picture that shows a dungeon's difficulty; empty when it has none.
std::string difficultyPicture(const DungeonData& dungeon);

struct DungeonTitles
{
    std::string area;  // empty in a monsters' quest
    std::string dungeon;
    std::string difficultyPicture;  // empty: none
};
DungeonTitles dungeonTitles(const UserData& user);
inline constexpr TextStyle kAreaTitleStyle{21, {251, 82, 201}, engine::kWhite};
inline constexpr TextStyle kDungeonTitleStyle{28, {169, 170, 72}, engine::kWhite};
