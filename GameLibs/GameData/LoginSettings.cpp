#include "GameLibs/GameData/LoginSettings.h"

#include <algorithm>

#include "GameLibs/Core/ToInt.h"
#include "engine/Log.h"

namespace {

// Appends the pieces of a column such as "a_b_c".
void append(std::vector<std::string>& texts, const Row& row, std::size_t column)
{
    const Row list = row.list(column, "_");
    for (std::size_t i = 0; i < list.size(); ++i) {
        texts.emplace_back(list.text(i));
    }
}

}  // namespace

// --- Logging in

std::vector<_RoginStampData> createDataStampBonus(const SettingRows& rows, std::time_t)
{
    std::vector<_RoginStampData> cells;
    for (std::size_t r = 1; r < rows.size(); ++r) {
        cells.push_back({rows[r].number(1), rows[r].number(2)});
    }
    return cells;
}

int ConLoginSetting::dayOf(int loginDays) const
{
    if (loginDays <= lastDay || loopDays < 2) return loginDays;
    const int days = loopDays - 1;
    const int day = loginDays % days;
    return toInt(1.0 * days + (day == 0 ? days : day));
}

ConLoginSetting createDataConLogin(const SettingRows& rows, std::time_t)
{
    ConLoginSetting setting;
    setting.loopDays = rows[0].number(3);
    setting.lastDay = rows[0].number(4);
    for (std::size_t r = 1; r < rows.size(); ++r) {
        const Row& row = rows[r];
        setting.days.push_back(
            {.day = row.number(row.size() - 1), .type = row.number(1), .value = row.number(2)});
    }
    return setting;
}

std::vector<TotalLoginBonusData> createDataTotalLogin(const SettingRows& rows, std::time_t)
{
    constexpr std::size_t kWidth = 9;  // columns of one bonus
    std::vector<TotalLoginBonusData> all;
    for (const Row& row : rows) {
        TotalLoginBonusData& total = all.emplace_back();
        total.window = readWindow(row, 2);
        for (std::size_t i = 0; i < row.count(4, kWidth); ++i) {
            const std::size_t column = 5 + kWidth * i;
            total.bonuses.push_back({.day = row.number(column),
                                     .type = row.number(column + 1),
                                     .value = row.number(column + 2)});
        }
    }
    return all;
}

unsigned findTotalLogin(const std::vector<TotalLoginBonusData>& all,
                        const std::map<unsigned, int>& loginDays,
                        const std::vector<unsigned>& shown, std::time_t now)
{
    for (const auto& [number, days] : loginDays) {
        const std::size_t index = number - 1;
        if (index >= all.size() || !all[index].window.holdsToEnd(now)) continue;
        if (std::ranges::find(shown, number) != shown.end()) continue;
        for (const Bonusdata& bonus : all[index].bonuses) {
            if (bonus.day == days) return number;
        }
    }
    return 0;
}

SlotSetting createSlotSetting(const SettingRows& rows, std::time_t)
{
    SlotSetting setting;
    for (const Row& row : rows) {
        auto& prizes = setting[row.list(2, "-").number(1)];
        for (const Row& prize : row.rows(1, "_", ":")) {
            prizes.push_back({prize.number(0), prize.number(1), prize.number(2)});
        }
    }
    return setting;
}

// --- Presents

std::vector<std::string> createDataPresentMessage(const SettingRows& rows, std::time_t now)
{
    std::vector<std::string> messages;
    append(messages, rows[0], 1);
    for (std::size_t r = 1; r < rows.size(); ++r) {
        const TimeWindow window = readWindow(rows[r], 1);
        engine::log("start=%ld", window.start);
        engine::log("end=%ld", window.end);
        if (window.holds(now)) append(messages, rows[r], 3);
    }
    return messages;
}

PresentSetting createDataPresent(const SettingRows& rows, std::time_t now)
{
    constexpr std::size_t kQuantityRow = 2;
    constexpr std::size_t kSendLimitRow = 3;
    PresentSetting setting;
    append(setting.items, rows[0], 1);
    for (std::size_t r = 1; r < rows.size(); ++r) {
        const Row& row = rows[r];
        if (!readWindow(row, 1).holds(now)) continue;
        if (r == kQuantityRow) {
            setting.quantityBonus += row.number(3);
        } else if (r == kSendLimitRow) {
            setting.sendLimit += row.number(3);
        } else {
            append(setting.items, row, 3);
        }
    }
    return setting;
}

// --- Notices and button texts

bool createDataView(const SettingRows& rows, std::time_t)
{
    return rows[0].flag(1);
}

std::time_t createDataInfoNotice(const SettingRows& rows, std::time_t)
{
    return rows[0].date(1);
}

IconFontSetting createDataIconFont(const SettingRows& rows, std::time_t)
{
    constexpr std::size_t kSummonButton = 5;  // the only kind whose texts have a sub id
    IconFontSetting setting(rows.size());
    for (std::size_t kind = 0; kind < rows.size(); ++kind) {
        const Row& row = rows[kind];
        const std::size_t width = kind == kSummonButton ? 4 : 3;
        for (std::size_t i = 0; i < row.count(1, width); ++i) {
            const std::size_t column = 2 + width * i;
            setting[kind].push_back({.window = readWindow(row, column),
                                     .text = std::string(row.text(column + 2)),
                                     .subId = kind == kSummonButton ? row.number(column + 3) : 0});
        }
    }
    return setting;
}
