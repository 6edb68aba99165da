#pragma once

#include <vector>

#include "GameLibs/UserData/Records/UserMonsterData.h"

class CharacterMaster;
class UserData;

// The gold that a fusion of `count` materials into a base of that rarity costs; from ultra rare on
// it is free.
int addUpCost(int rarity, int count, int materialPlus, int basePlus);

// The outcome of a fusion that has not been made yet.
struct FusionOutlook
{
    int cost = 0;
    int plusAfter = 0;  // may lie above the cap
    int plusMax = 0;
    bool hasNextForm = false;
    bool evolves = false;
    bool isAllowed = false;  // not counting the player's gold
};

FusionOutlook foreseeFusion(const CharacterMaster& kinds, const _UserMonsterData& base,
                            const std::vector<_UserMonsterData>& materials);

// The same for the base and the materials that the player has chosen.
FusionOutlook foreseeFusion(const UserData& user);
