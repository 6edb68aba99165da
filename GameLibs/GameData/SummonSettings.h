#pragma once

#include <map>
#include <string>
#include <vector>

#include "GameLibs/GameData/SettingRows.h"
#include "GameLibs/GameData/TimeWindow.h"

// The server's settings for the summons and the shop. Each kind is a table, which a function builds
// from the rows sent, as they apply at the current time. Guests from other games have slots of
// their own, from 1.

// --- Ten summons at once

struct TenPull
{
    bool campaign = false;  // offered at all
    bool badge = false;
    bool eleven = false;  // one more for the same price
    bool operator==(const TenPull&) const = default;
};
struct GachaReal10Setting
{
    TenPull stone;
    std::map<int, TenPull> collabo;  // by slot

    // Slot 0 is the summon for stones.
    TenPull find(int slot) const;
    bool operator==(const GachaReal10Setting&) const = default;
};
GachaReal10Setting createDataGachaReal10(const SettingRows& rows, std::time_t now);

// A discount on the price of ten summons.
struct _DiscountGachaData
{
    TimeWindow window;
    int percentage = 0;
    bool on = false;

    unsigned priceOf(unsigned fullPrice) const;
    bool operator==(const _DiscountGachaData&) const = default;
};
// By the kind of summon, "7", or with its slot, "7_2".
using GachaDiscountSetting = std::map<std::string, _DiscountGachaData>;
GachaDiscountSetting createDataGachaDiscount(const SettingRows& rows, std::time_t now);

// --- Summons of guests from other games

struct _CollaboGachaData
{
    TimeWindow window;
    std::string text;
    std::string title;
    std::string image;
    bool on = false;
    bool operator==(const _CollaboGachaData&) const = default;
};
using CollaboGachaSetting = std::map<int, _CollaboGachaData>;  // by slot
CollaboGachaSetting createDataCollaboGacha(const SettingRows& rows, std::time_t now);

// --- Better odds

struct GachaProbabilitySetting
{
    bool stoneUp = false;
    // By the kind of summon; for the two kinds with guests, 1000 times their slot is added.
    std::map<unsigned, TimeWindow> kinds;
    bool secondWindow = false;
    bool operator==(const GachaProbabilitySetting&) const = default;
};
GachaProbabilitySetting createDataGachaProbability(const SettingRows& rows, std::time_t now);

// --- Bonuses for buying stones

// The purchase bonus of one product of the store.
struct _stoneBuyBonus
{
    std::string text;         // what the first purchase brings, "kind:id"
    int need = 0;             // so many purchases bring more stones
    std::vector<int> values;  // how many, for each of them
    bool operator==(const _stoneBuyBonus&) const = default;
};
struct StoneBuyBonusSetting
{
    bool campaign = false;
    std::vector<_stoneBuyBonus> products;

    // Returns an empty bonus for a product that has none. Products are numbered from 1.
    _stoneBuyBonus find(int product) const;
    // Whether the next purchase of a product earns the bonus, after `purchases` earlier ones.
    bool isOpen(int product, int purchases) const;
    bool operator==(const StoneBuyBonusSetting&) const = default;
};
StoneBuyBonusSetting createDataStoneBuyBonus(const SettingRows& rows, std::time_t now);
