#pragma once

#include <ctime>
#include <string>
#include <vector>

#include "Classes/MasterData/Goods.h"

// An offer of the special-item shop, as it stands now.
struct ShopSellData
{
    unsigned shopId = 0;
    int itemId = 0;  // 0: gold
    std::vector<Goods> goods;
    int sets = 0;  // of the goods
    std::string name;
    std::string text;
    int currency = 0;  // 1 gold, 2 stones
    int price = 0;
    int limit = 0;  // purchases; 0: none
    int column18 = 0;
    int group = 0;
    bool onSale = false;
};

// The same with its times: what it is at a sale takes the place of the usual.
struct ShopAllData
{
    ShopSellData usual;
    std::time_t start = 0;
    std::time_t end = 0;

    std::vector<Goods> saleGoods;
    int saleSets = 0;
    int saleCurrency = 0;
    int salePrice = 0;
    int saleLimit = 0;
    std::time_t saleStart = 0;
    std::time_t saleEnd = 0;
};
