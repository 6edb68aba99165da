#pragma once

#include <map>
#include <string>
#include <vector>

#include "GameLibs/GameData/SettingRows.h"
#include "GameLibs/GameData/TimeWindow.h"

// The server's settings for the summons and the shop. Each kind is a table, which a function builds
// from the rows sent, as they apply at the current time. Each collaboration summon has a slot,
// counted from 1.

// --- Ten summons at once

// The offer of ten summons at once, for one kind of summon.
struct TenPull
{
    bool campaign = false;  // the offer is on
    bool badge = false;     // its button carries a badge
    bool eleven = false;    // eleven summons for the price of ten
    bool operator==(const TenPull&) const = default;
};
struct GachaReal10Setting
{
    TenPull stone;
    std::map<int, TenPull> collabo;  // by slot

    // The offer of a collaboration's slot; slot 0 is the ordinary summon for stones.
    TenPull find(int slot) const;
    bool operator==(const GachaReal10Setting&) const = default;
};
GachaReal10Setting createDataGachaReal10(const SettingRows& rows, std::time_t now);

// A discount on the price of ten summons.
struct _DiscountGachaData
{
    TimeWindow window;
    int percentage = 0;  // of the full price that remains
    bool on = false;

    unsigned priceOf(unsigned fullPrice) const;
    bool operator==(const _DiscountGachaData&) const = default;
};
// By the kind of summon, "7", or with its slot, "7_2".
using GachaDiscountSetting = std::map<std::string, _DiscountGachaData>;
GachaDiscountSetting createDataGachaDiscount(const SettingRows& rows, std::time_t now);

// --- Collaboration summons

// A summon of guests from another game.
struct _CollaboGachaData
{
    TimeWindow window;
    std::string title;
    std::string image;
    bool on = false;
    bool operator==(const _CollaboGachaData&) const = default;
};
using CollaboGachaSetting = std::map<int, _CollaboGachaData>;  // by slot
CollaboGachaSetting createDataCollaboGacha(const SettingRows& rows, std::time_t now);

// --- Better odds

inline constexpr unsigned kOddsKeysPerSlot = 1000;

// The periods in which summons have better odds, by the kind of summon. A collaboration adds
// kOddsKeysPerSlot times its slot.
using GachaProbabilitySetting = std::map<unsigned, TimeWindow>;
GachaProbabilitySetting createDataGachaProbability(const SettingRows& rows, std::time_t now);

// --- Bonuses for buying stones

// The purchase bonus of one product of the store.
struct _stoneBuyBonus
{
    std::string text;         // the reward for the first purchase, "kind:id"
    int need = 0;             // the number of purchases that bring bonus stones
    std::vector<int> values;  // the bonus stones of each such purchase
    bool operator==(const _stoneBuyBonus&) const = default;
};
struct StoneBuyBonusSetting
{
    TimeWindow window;
    bool campaign = false;  // the window held when the setting was read
    std::vector<_stoneBuyBonus> products;

    // Returns an empty bonus for a product that has none. Products are numbered from 1.
    _stoneBuyBonus find(int product) const;
    // Whether the next purchase of a product earns the bonus, after `purchases` earlier ones.
    bool isOpen(int product, int purchases) const;
    bool operator==(const StoneBuyBonusSetting&) const = default;
};
StoneBuyBonusSetting createDataStoneBuyBonus(const SettingRows& rows, std::time_t now);
