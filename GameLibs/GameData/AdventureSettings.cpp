#include "GameLibs/GameData/AdventureSettings.h"

#include <algorithm>

#include "GameLibs/GameData/Records.h"
#include "engine/Log.h"

// --- Campaigns

int AdventureSetting::find(AreaCampaign kind, unsigned area) const
{
    return valueAt(tables[static_cast<std::size_t>(kind)], area);
}

std::set<unsigned> AdventureSetting::areas() const
{
    std::set<unsigned> areas;
    for (const ProbabilityTable& table : tables) {
        for (const auto& [area, campaign] : table) {
            areas.insert(area);
        }
    }
    return areas;
}

AdventureSetting createDataAdventure(const SettingRows& rows, std::time_t now)
{
    AdventureSetting setting;
    // The last row only closes the list.
    for (std::size_t r = 0; r + 1 < rows.size() && r < setting.tables.size(); ++r) {
        const Row& row = rows[r];
        for (std::size_t group = 0; group < row.count(1, 3); ++group) {
            const std::size_t column = 2 + 3 * group;
            if (!findWindow(row, column, now)) continue;
            for (const Row& area : row.rows(column + 2, ".", ":")) {
                // Of several campaigns in one area the first counts.
                setting.tables[r].try_emplace(area.id(0), area.number(1));
            }
        }
    }
    return setting;
}

MakeSetting createDataMake(const SettingRows& rows, std::time_t now)
{
    MakeSetting setting;
    for (const Row& row : rows) {
        ProbabilityTable& table = setting.emplace_back();
        if (!readWindow(row, 1).holds(now)) continue;
        for (const Row& recipe : row.rows(3, ".", ":")) {
            table[recipe.id(0)] = recipe.number(1);
        }
    }
    return setting;
}

RefineSetting createDataRefine(const SettingRows& rows, std::time_t now)
{
    const Row& row = rows[0];
    const bool hasRates = row.size() > 3;
    if (!hasRates || !readWindow(row, 1).holds(now)) return {};
    RefineSetting setting{.rates = {}, .campaign = true};
    for (std::size_t column = 3; column < row.size(); ++column) {
        setting.rates.push_back(row.list(column, ":").number(0));
    }
    return setting;
}

// --- Battle

std::vector<TypePowerUp> createDataTypePowerUp(const SettingRows& rows, std::time_t)
{
    constexpr std::size_t kMaxIds = 10;
    std::vector<TypePowerUp> powerUps;
    for (const Row& row : rows) {
        TypePowerUp& powerUp = powerUps.emplace_back();
        if (row.number(1) != 0) {
            const std::vector<int> types = row.numbers(1, "_");
            powerUp.types = {types.begin(), types.end()};
        }
        if (row.number(2) != 0) {
            std::vector<unsigned> ids = row.ids(2, "_");
            ids.resize(std::min(ids.size(), kMaxIds));
            powerUp.ids = {ids.begin(), ids.end()};
        }
        powerUp.window = readWindow(row, 3);
        powerUp.area = row.number(5);
        powerUp.typeMode = row.number(6);
        powerUp.idMode = row.number(7);
        powerUp.typeRate = row.number(8);
        powerUp.idRate = row.number(9);
    }
    return powerUps;
}

const TypePowerUp* findPowerUp(const std::vector<TypePowerUp>& powerUps, int area, std::time_t now)
{
    const auto found = std::ranges::find_if(powerUps, [&](const TypePowerUp& powerUp) {
        return powerUp.area == area && powerUp.window.holdsToEnd(now);
    });
    return found == powerUps.end() ? nullptr : &*found;
}

std::vector<_RareCharaList> createDataRareCharaList(const SettingRows& rows, std::time_t)
{
    std::vector<_RareCharaList> list;
    for (const Row& row : rows) {
        list.push_back({.charaId = row.id(3), .areaId = row.id(1), .rareKind = row.number(2)});
    }
    return list;
}

std::vector<_GageCostBonus> createDataGageCost(const SettingRows& rows, std::time_t now)
{
    std::vector<_GageCostBonus> bonuses;
    for (const Row& row : rows) {
        if (!readWindow(row, 1).holds(now)) continue;
        bonuses.push_back({.area = row.number(3),
                           .gauge = row.number(4),
                           .reduceAttacks = row.number(5),
                           .reduceDrinks = row.number(6),
                           .reduceUr = row.number(7)});
    }
    return bonuses;
}

float gaugeRate(const std::vector<_GageCostBonus>& bonuses, int area)
{
    float rate = 1.0f;
    for (const _GageCostBonus& bonus : bonuses) {
        if (bonus.area == area) rate += static_cast<float>(bonus.gauge) * 0.01f;
    }
    return rate;
}

_GageCostBonus findCostBonus(const std::vector<_GageCostBonus>& bonuses, int area)
{
    const auto found = std::find_if(bonuses.rbegin(), bonuses.rend(),
                                    [&](const _GageCostBonus& b) { return b.area == area; });
    return found == bonuses.rend() ? _GageCostBonus() : *found;
}

TechnicalSetting createDataTechnical(const SettingRows& rows, std::time_t)
{
    const Row& row = rows[0];
    if (row.size() < 4) return {};
    return {.changeLock = static_cast<float>(row.decimal(1)),
            .recoveryInterval = static_cast<float>(row.decimal(2)),
            .recoveryRate = static_cast<float>(row.decimal(3)),
            .hitDivisor = std::max(row.number(4), 1)};  // the battle divides by it
}

const CommandArray& CommandSetting::find(unsigned area) const
{
    const CommandArray& own = valueAt(stages, area);
    return own.probability.empty() ? common : own;
}

CommandSetting createDataCommandArray(const SettingRows& rows, std::time_t)
{
    CommandSetting setting;
    for (std::size_t r = 0; r < rows.size(); ++r) {
        const Row& row = rows[r];
        CommandArray& commands = r == 0 ? setting.common : setting.stages[row.id(row.size() - 1)];
        const std::size_t count = row.count(1, 2);
        for (std::size_t column = 2; column < 2 + count; ++column) {
            commands.probability.push_back(row.id(column));
            commands.commandAllocation.emplace_back(row.text(column + count));
        }
    }
    return setting;
}

// --- Actions that are free for a limited time

std::vector<_SkillChangeFree> createDataSkillChange(const SettingRows& rows, std::time_t)
{
    std::vector<_SkillChangeFree> periods;
    const std::size_t count = std::max(rows[0].number(1), 0);
    for (std::size_t r = 1; r < rows.size() && r <= count; ++r) {
        periods.push_back({.window = readWindow(rows[r], 1), .value = rows[r].number(3)});
    }
    return periods;
}

int freeSkillChangesLeft(const std::vector<_SkillChangeFree>& periods, int used, std::time_t now)
{
    for (const _SkillChangeFree& period : periods) {
        if (period.window.holdsToEnd(now) && used < period.value) return period.value - used;
    }
    return 0;
}

void ActptRecoverSetting::selectUseActptRecover(std::time_t now)
{
    const auto current = std::ranges::find_if(
        periods, [now](const _SkillChangeFree& period) { return period.window.holdsToEnd(now); });
    index = current == periods.end() ? -1 : current->id;
    engine::log("recover : %d", index);
}

bool ActptRecoverSetting::isFree(int used) const
{
    return std::ranges::any_of(periods, [&](const _SkillChangeFree& period) {
        return period.id == index && used < period.value;
    });
}

ActptRecoverSetting createDataActptRecover(const SettingRows& rows, std::time_t now)
{
    ActptRecoverSetting setting;
    for (const Row& row : rows) {
        setting.periods.push_back(
            {.id = row.number(4), .window = readWindow(row, 1), .value = row.number(3)});
    }
    setting.selectUseActptRecover(now);
    return setting;
}

// --- Event pages

std::vector<TimelyData> createEventWebViewCloseFont(const SettingRows& rows, std::time_t)
{
    std::vector<TimelyData> windows;
    const Row& row = rows[0];
    for (std::size_t i = 0; i < row.count(1, 3); ++i) {
        windows.push_back({readWindow(row, 2 + 3 * i), row.ids(4 + 3 * i, ":")});
    }
    return windows;
}
