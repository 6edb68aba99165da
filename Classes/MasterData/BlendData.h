#pragma once

#include <vector>

#include "Classes/MasterData/Goods.h"

// A recipe of the workshop.
struct _BlendData
{
    unsigned id = 0;
    int kind = 0;  // of the product: 1 material, 2 weapon, 3 guard, 4 special item
    int category = 0;
    int rarity = 0;
    int price = 0;  // gold
    std::vector<_MaterialData> materials;
    int seconds = 0;
    unsigned productId = 0;
    int productCount = 0;
};
