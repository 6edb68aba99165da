#pragma once

#include <vector>

#include "Classes/MasterData/DialogData.h"

class GameData;
class UserData;

// A talk of the entered run.
struct BattleTalk
{
    std::vector<_DialogData> lines;  // empty: nothing is said
    bool isSkipped = false;          // the player has seen the talk, and wants no repeats

    bool isShown() const { return !lines.empty() && !isSkipped; }
};

// The talk before the first stage.
BattleTalk entryTalk(const UserData& user, const GameData& game);
// The talk on meeting the boss, a hero in its place, or an event's rare monster.
enum class Encounter { Boss, Hero, RareMonster };
BattleTalk encounterTalk(const UserData& user, const GameData& game, Encounter encounter);

// Whether the entered stage of a monsters' quest is the last one of its difficulty.
bool isLastQuestStage(const UserData& user);
// Whether clearing the entered dungeon for the first time completes its area, series or quest.
bool completesArea(const UserData& user, const GameData& game);
