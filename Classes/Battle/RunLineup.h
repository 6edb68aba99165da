#pragma once

#include "Classes/Battle/Rules/Lineup.h"

class GameData;
class UserData;

// Copies the entered run for the rules, out of the player's tables, the master
// data and the server's settings.
battle::Lineup createLineup(const UserData& user, const GameData& game);
