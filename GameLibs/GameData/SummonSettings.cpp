#include "GameLibs/GameData/SummonSettings.h"

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/GameData/Records.h"
#include "engine/Log.h"

namespace {

// The kinds of summons with slots, in the rows of the odds.
enum : unsigned { kCollaboSummon = 5, kTenCollaboSummons };

TenPull readTenPull(const Row& row, std::time_t now)
{
    TenPull pull;
    pull.campaign = findWindow(row, 1, now).has_value();
    if (const auto badge = findWindow(row, 3, now)) {
        pull.badge = row.list(5, "_").number(*badge) != 0;
    }
    pull.eleven = findWindow(row, 7, now).has_value();
    return pull;
}

}  // namespace

// --- Ten summons at once

TenPull GachaReal10Setting::find(int slot) const
{
    return slot == 0 ? stone : valueAt(collabo, slot);
}

GachaReal10Setting createDataGachaReal10(const SettingRows& rows, std::time_t now)
{
    GachaReal10Setting setting;
    setting.stone = readTenPull(rows[0], now);
    // Only this badge ends with its offer. A collaboration's follows its own periods alone.
    if (!setting.stone.campaign) setting.stone.badge = false;
    for (std::size_t r = 1; r < rows.size(); ++r) {
        const Row summon = rows[r].list(rows[r].size() - 1, "_");
        if (summon.number(0) != define("GACHA_TYPE_REAL_COLLABO_10")) continue;
        const TenPull pull = readTenPull(rows[r], now);
        TenPull& kept = setting.collabo[summon.number(1)];
        if (pull.campaign || !kept.campaign) kept = pull;
    }
    return setting;
}

unsigned _DiscountGachaData::priceOf(unsigned fullPrice) const
{
    return on ? fullPrice * static_cast<unsigned>(percentage) / 100 : fullPrice;
}

GachaDiscountSetting createDataGachaDiscount(const SettingRows& rows, std::time_t now)
{
    GachaDiscountSetting setting;
    // The last row only closes the list.
    for (std::size_t r = 0; r + 1 < rows.size(); ++r) {
        const Row& row = rows[r];
        const std::string summon(row.text(row.size() - 1));
        const TimeWindow window = readWindow(row, 1);
        const bool on = window.holdsToEnd(now);
        // A summon's next discount may stand in the list already.
        _DiscountGachaData& kept = setting[summon];
        if (on || !kept.on) kept = {window, row.number(3), on};
        engine::log("discount %s : %s", summon.c_str(), on ? "true" : "false");
    }
    return setting;
}

// --- Collaboration summons

CollaboGachaSetting createDataCollaboGacha(const SettingRows& rows, std::time_t now)
{
    CollaboGachaSetting setting;
    for (const Row& row : rows) {
        const int slot = row.number(row.size() - 1);
        const TimeWindow window = readWindow(row, 1);
        const bool on = window.holdsToEnd(now);
        // A slot's next guests may stand in the list already.
        _CollaboGachaData& kept = setting[slot];
        if (on || !kept.on) kept = {window, std::string(row.text(4)), std::string(row.text(5)), on};
        engine::log("collabo %d : %s", slot, on ? "true" : "false");
    }
    return setting;
}

// --- Better odds

GachaProbabilitySetting createDataGachaProbability(const SettingRows& rows, std::time_t now)
{
    GachaProbabilitySetting setting;
    const Row& row = rows[0];
    for (std::size_t i = 0; i < row.count(1, 4); ++i) {
        const std::size_t column = 2 + 4 * i;
        const TimeWindow window = readWindow(row, column);
        if (!window.holds(now) || row.number(column + 3) <= 0) continue;
        const Row summon = row.list(column + 2, ":").list(0, "_");
        unsigned kind = summon.id(0);
        if (kind == kCollaboSummon || kind == kTenCollaboSummons)
            kind += kOddsKeysPerSlot * summon.id(1);
        setting[kind] = window;
    }
    return setting;
}

// --- Bonuses for buying stones

_stoneBuyBonus StoneBuyBonusSetting::find(int product) const
{
    const std::size_t row = static_cast<std::size_t>(product) - 1;
    return row < products.size() ? products[row] : _stoneBuyBonus();
}

bool StoneBuyBonusSetting::isOpen(int product, int purchases) const
{
    return campaign && purchases < find(product).need;
}

StoneBuyBonusSetting createDataStoneBuyBonus(const SettingRows& rows, std::time_t now)
{
    StoneBuyBonusSetting setting;
    const TimeWindow window = readWindow(rows[0], 2);
    if (!window.holdsToEnd(now)) return setting;
    setting.window = window;
    setting.campaign = true;
    for (std::size_t r = 1; r < rows.size(); ++r) {
        const Row& row = rows[r];
        _stoneBuyBonus& bonus = setting.products.emplace_back();
        bonus.text = row.text(1);
        bonus.need = row.number(2);
        for (std::size_t column = 3; bonus.need > 0 && column < row.size(); ++column) {
            bonus.values.push_back(row.number(column));
        }
    }
    return setting;
}
