#pragma once

#include <string>
#include <vector>

#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/Widgets/TextStyle.h"

class UserData;

// The run that has been entered, as the entry's preview and the battle both show it.

// The chosen dungeon's background, on the tall stage.
void showBattlefield(ViewAnime& stage, const UserData& user);

// The monsters of the main or the second party, in slots 1 to 4 and without places.
std::vector<Cast> castOfParty(const UserData& user, bool second);
// Puts the hero, that party and the guest on the stage, to its left and out of sight.
void characterViewInit(ViewAnime& stage, const UserData& user, bool second = false);

struct DungeonTitles
{
    std::string area;  // empty in a monsters' quest
    std::string dungeon;
    std::string difficultyPicture;  // empty: none
};
DungeonTitles dungeonTitles(const UserData& user);
inline constexpr TextStyle kAreaTitleStyle{21, {251, 82, 201}, engine::kWhite};
inline constexpr TextStyle kDungeonTitleStyle{28, {169, 170, 72}, engine::kWhite};
