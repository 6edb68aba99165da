#pragma once

#include <string>
#include <vector>

#include "Classes/MasterData/Goods.h"
#include "GameLibs/GameData/TimeWindow.h"

// An offer of the special-item shop, as it stands now.
struct ShopSellData
{
    unsigned shopId = 0;
    int itemId = 0;  // 0: gold
    std::vector<Goods> goods;
    int sets = 0;  // how many times the goods are given
    std::string name;
    std::string text;
    int currency = 0;  // 1 gold, 2 stones
    int price = 0;
    int limit = 0;  // the most purchases; 0: no limit
    int group = 0;  // orders the list
    bool onSale = false;
};

// An offer with both its usual terms and its sale terms.
struct ShopAllData
{
    ShopSellData usual;
    TimeWindow window;
    ShopSellData sale;
    TimeWindow saleWindow;
};
