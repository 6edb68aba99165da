#pragma once

#include <vector>

#include "GameLibs/UserData/UserMonsterData.h"

class CharacterMaster;

// The gold that a fusion of `count` materials into a base of that rarity costs.
int addUpCost(int rarity, int count, int materialPlus, int basePlus);

// What a fusion would do.
struct FusionOutlook
{
    int cost = 0;
    int plusAfter = 0;  // may lie above the cap
    int plusMax = 0;
    bool hasNextForm = false;
    bool evolves = false;
    bool isAllowed = false;  // by all but the player's gold
};

FusionOutlook foreseeFusion(const CharacterMaster& kinds, const _UserMonsterData& base,
                            const std::vector<_UserMonsterData>& materials);

class UserData;
// The same for the base and the materials that the player has chosen.
FusionOutlook foreseeFusion(const UserData& user);
