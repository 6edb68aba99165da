#pragma once

#include <array>
#include <ctime>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/GameData/TimeWindow.h"

// The store's products are numbered from 1: first the heaps of stones, then the packs 1 and 2.
inline constexpr int kStoneProducts = 6;
inline constexpr int kProducts = 8;
// The heap of stones that brings the beginner's bonus.
inline constexpr int kBeginnerProduct = 1;

// A pack that is bought with real money: a reward at once, and boosts that last. Rates are in
// thousandths, but for refining; 0 is no boost.
struct AppPackData
{
    std::string name = {};
    int pageId = 0;
    TimeWindow sale = {};
    int price = 0;  // in real money
    int gold = 0;   // given once, with the purchase

    int expRate = 0;
    int goldRate = 0;
    int actptRate = 0;  // on a dungeon's cost in action points
    int heroRate = 0;
    int dropRate = 0;
    int summonStones = 0;  // stones off the price of each summon
    int summonGold = 0;    // gold off the price of each summon
    int refineRate = 0;    // a plain factor on the chance of refining
    int specialRate = 0;

    int boxExtension = 0;  // levels added to the monster box
    std::array<int, 6> contents{};
    int order = 0;  // the position in the market's list
    int type = 0;
    int days = 0;  // how long a timed pack lasts from its purchase

    bool operator==(const AppPackData&) const = default;
};

// The time at which the player bought each pack; 0: never.
using AppPackTimes = std::map<int, std::time_t>;

namespace AppPackUtility {

// Whether the pack runs out some days after its purchase. Its type says so.
bool isTimed(const AppPackData& pack);
// The last second in which a pack counts; nothing for a permanent pack.
std::optional<std::time_t> findPackEnd(const AppPackData& pack, std::time_t bought);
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

    // A product by its number, 1 to kProducts; empty when the server hasn't sent it.
    Product product(int number) const;
    const std::map<int, AppPackData>& packs() const { return _appPack; }

private:
    std::vector<Product> _products;
    std::map<int, AppPackData> _appPack;
    Exchange _productExchange{"/settlement/get_ini_data.php", "Settlement", Content::counted(2, 2)};
    Exchange _packExchange{"/settlement/get_app_pack.php", "AppPackData", Content::counted(2, 30)};
};
