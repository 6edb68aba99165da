#pragma once

#include <vector>

#include "Classes/MasterData/Goods.h"

// A recipe of the workshop.
struct _BlendData
{
    unsigned id = 0;
    int kind = 0;  // the _ItemData::Kind of the product
    int category = 0;
    int rarity = 0;
    int price = 0;  // gold
    std::vector<_MaterialData> materials;
    int seconds = 0;  // the making time
    unsigned productId = 0;
    int productCount = 0;
};
