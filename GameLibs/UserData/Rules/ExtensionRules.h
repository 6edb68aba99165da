#pragma once

#include "Classes/MasterData/LevelData.h"

class UserData;
class UserMake;

// The extensions that the player buys for stones, level by level.

// True when no further level is for sale.
bool isAtMaximum(const UserData& user, ExtensionKind kind);
// The price of the next level, in stones.
int extensionPrice(const UserData& user, ExtensionKind kind);
// Pays for the next level, and raises the extension to it.
void extend(UserData& user, ExtensionKind kind);

// Opens the first `count` slots of the workshop, and locks the others.
void openMakeSlots(UserMake& make, int count);
