#pragma once

#include <array>
#include <ctime>
#include <map>
#include <string>
#include <vector>

#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/GameData/TimeWindow.h"

// A pack that is bought with real money: something at once, and boosts that last. Rates are
// thousandths, and 0 is none.
struct AppPackData
{
    std::string name = {};
    int pageId = 0;
    TimeWindow sale = {};
    int price = 0;
    std::string text = {};
    int gold = 0;  // at once

    int expRate = 0;
    int goldRate = 0;
    int actptRate = 0;  // what an adventure costs
    int heroRate = 0;
    int dropRate = 0;
    int rate6 = 0;
    int rate7 = 0;
    int rate8 = 0;
    int summonStones = 0;  // off the price of each summon
    int summonGold = 0;
    int rate9 = 0;
    int refineRate = 0;
    int specialRate = 0;

    int boxExtension = 0;  // more room for monsters
    std::array<int, 6> contents{};
    int order = 0;  // in the market's list
    int type = 0;
    int days = 0;  // so long it counts, if it doesn't for ever

    bool operator==(const AppPackData&) const = default;
};

// The time at which the player bought each pack; 0: never.
using AppPackTimes = std::map<int, std::time_t>;

namespace AppPackUtility {

// All boosts that the player has now, in one pack.
AppPackData userActivePack(const std::map<int, AppPackData>& packs, const AppPackTimes& bought,
                           std::time_t now);

}  // namespace AppPackUtility

// The store's products. The old prices stay until the new ones have arrived.
class SettlementData
{
public:
    struct Product
    {
        int price = 0;
        int stones = 0;
        bool operator==(const Product&) const = default;
    };

    void createSettlementData();
    // Poll once a frame: true when all of the store's data has arrived.
    bool checkSettlementRequestData();

    // 1 to 6 are stones, 7 and 8 the packs 1 and 2. Empty when the server doesn't know it.
    Product product(int number) const;
    const std::map<int, AppPackData>& packs() const { return _packs; }

private:
    std::vector<Product> _products;
    std::map<int, AppPackData> _packs;
    Exchange _productExchange{"/settlement/get_ini_data.php", "Settlement"};
    Exchange _packExchange{"/settlement/get_app_pack.php", "AppPackData"};
};
