#pragma once

#include <vector>

#include "Classes/MasterData/DialogData.h"

class GameData;
class UserData;

// What is said in the entered run, and whether the player is shown it once more.
struct BattleTalk
{
    std::vector<_DialogData> lines;  // empty: nothing is said
    bool isSkipped = false;          // the player knows it

    bool isShown() const { return !lines.empty() && !isSkipped; }
};

// Before the first stage.
BattleTalk entryTalk(const UserData& user, const GameData& game);
// On meeting the boss, a hero in its place, or an event's rare monster.
enum class Encounter { Boss, Hero, RareMonster };
BattleTalk encounterTalk(const UserData& user, const GameData& game, Encounter encounter);

// Whether clearing the entered dungeon for the first time completes its area, series or quest.
bool completesArea(const UserData& user, const GameData& game);
