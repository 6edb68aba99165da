#include "tests/Classes/RandomWorld.h"

#include <algorithm>
#include <cstdlib>
#include <random>

#include "standin/server/Rows.h"

using standin::Table;

namespace {

constexpr int kChance = 25;  // percent of the tables, for each way to change one

// What may happen to a table's rows.
enum Rows {
    Any,     // all of it: none at all, fewer, in another order, each twice
    Some,    // all but none
    Each,    // other tables refer to each row: another order, each twice
    Places,  // a row's place has a meaning: none, fewer
    Fixed,   // nothing
};

struct Rules
{
    const char* table;
    Rows rows;
    // Columns whose values may change rows, those in the same braces together.
    std::vector<std::vector<std::size_t>> values = {};
};

const Rules kRules[] = {
    {"banners", Any, {{2}}},
    {"book-rewards", Any, {{1}}},
    {"campaigns", Any, {{2}}},
    {"invitation", Any},
    {"material-slot", Some},
    {"notices", Any},
    {"others", Some, {{2}, {3}, {4}, {5}, {6}, {7}, {8}, {9}, {10}, {11}}},
    {"packs", Any, {{5}, {7}, {8, 9, 10, 11, 12}, {16, 17, 19, 20}}},
    {"serial-banners", Any},
    {"soul-shop", Any, {{2, 3, 4, 6, 8}, {5}, {7}}},
    {"stages", Each, {{1, 2}, {3}, {4}, {5}}},
    {"summon-odds", Any},
    {"summon-pages", Any, {{1}, {2}}},
    {"summon-points", Any},
    {"summon-rules", Any},
    {"summon-trades", Any, {{1, 2}, {3}, {4}}},
    {"summons", Each, {{2}}},
    {"events/all", Any},
    {"events/current", Any},
    {"events/summons", Any, {{1, 2}, {3}, {6}}},
    {"events/trades/12", Any, {{0, 1}, {2}}},
    {"events/trades/13", Any, {{0, 1}, {2}}},
    {"events/trades/14", Any, {{0, 1}, {2}}},
    {"settings/00-adventure", Places, {{1, 2, 3, 4}}},
    {"settings/01-workshop", Any},
    {"settings/02-refining", Any},
    {"settings/03-display", Any},
    {"settings/04-ten-pulls", Places},
    {"settings/05-power-ups", Any, {{1, 2}, {5}, {6, 8}, {7, 9}}},
    {"settings/06-stamps", Places, {{1, 2}}},
    {"settings/07-guest-summons", Any},
    {"settings/08-discounts", Any, {{3}}},
    {"settings/09-stone-bonus", Places},
    {"settings/10-log-in-days", Places, {{1, 2, 3}}},
    {"settings/11-rare-characters", Any, {{1}, {2}, {3}}},
    {"settings/12-gauge", Any},
    {"settings/13-technical", Any},
    {"settings/14-free-skill-change", Places},
    {"settings/15-present-messages", Places},
    {"settings/16-present-rules", Places},
    {"settings/17-free-recovery", Places},
    {"settings/18-battle-buttons", Places},
    {"settings/20-log-in-totals", Any},
    {"settings/21-notice-time", Any},
    {"settings/22-icon-texts", Places},
    {"settings/23-event-pages", Any},
    {"settings/24-slot-prizes", Any, {{1}}},
    {"master/00-areas", Each, {{8}, {10, 11}, {12}, {14, 15, 16}, {17}, {19}}},
    {"master/01-recipes", Any, {{4}, {5}, {6}}},
    {"master/02-monsters", Each, {{7}, {14}}},
    {"master/03-continents", Each},
    {"master/04-dungeons", Each, {{2}, {3}, {7}, {8}, {20}, {21}, {25}}},
    {"master/06-items", Each, {{10}, {11}, {12}, {13}, {15}, {16}, {17}, {18}}},
    {"master/08-skills", Some, {{3, 4, 5, 6, 7, 8}}},
    {"master/09-titles", Any},
    {"master/10-avatars", Any, {{4, 5, 6}, {8}}},
    {"master/11-ultimates",
     Any,
     {{2}, {3}, {4}, {5}, {6, 7, 8, 9, 10, 11}, {12, 13, 14, 15, 16, 17}}},
    {"master/12-talks", Some},
    {"master/13-evolutions", Some, {{3}, {4}, {5}, {6}, {7}, {8}, {9, 10, 11}}},
    {"master/14-commands", Any, {{3}, {4}, {5}, {6}}},
    {"master/15-quests", Any, {{4}, {5}, {6}, {7}}},
    {"master/16-actions",
     Any,
     {{1, 2, 3, 4, 5, 6, 7}, {9, 10, 11}, {12, 13, 14}, {15}, {16}, {17}, {19}}},
    {"master/17-shop", Any, {{6, 7}, {16}, {19}}},
    {"levels/01-experience", Fixed, {{2}}},
    {"levels/02-gauge", Fixed, {{1}, {2}}},
    {"levels/03-making-slots", Fixed, {{1}}},
    {"levels/04-monster-box", Fixed, {{1}}},
    {"levels/05-making-time", Fixed, {{1}, {2}}},
    {"levels/06-players", Fixed, {{1}, {2}, {3}}},
    {"levels/07-union", Fixed, {{1}}},
};

// The same for the same seed and table, whatever happens to the other tables.
class Dice
{
public:
    Dice(int seed, const std::string& table)
    {
        const std::string name = std::to_string(seed) + table;
        std::seed_seq mixed(name.begin(), name.end());
        _random.seed(mixed);
    }
    long below(long limit) { return static_cast<long>(_random() % limit); }
    bool decide() { return below(100) < kChance; }

private:
    std::mt19937 _random;
};

std::string reshape(Table& table, Rows rows, Dice& dice)
{
    const bool mayMove = rows == Any || rows == Some || rows == Each;
    const bool mayGo = rows == Any || rows == Some || rows == Places;
    const long way = dice.below(4);
    if (way == 0 && mayGo && rows != Some) {
        table.clear();
        return " emptied";
    }
    if (way == 1 && mayGo && !table.empty()) {
        table.resize(1 + dice.below(std::ssize(table)));
        return " cut to " + std::to_string(table.size());
    }
    if (way == 2 && mayMove) {
        std::ranges::reverse(table);
        return " reversed";
    }
    if (way == 3 && mayMove) {
        const Table again = table;
        table.insert(table.end(), again.begin(), again.end());
        return " doubled";
    }
    return "";
}

// Deals the columns' values to other rows.
std::string deal(Table& table, const std::vector<std::size_t>& columns, Dice& dice)
{
    for (long left = std::ssize(table); left > 1; --left) {
        standin::Row& row = table[left - 1];
        standin::Row& other = table[dice.below(left)];
        if (std::min(row.size(), other.size()) <= columns.back()) continue;
        for (const std::size_t column : columns) {
            std::swap(row[column], other[column]);
        }
    }
    return " dealt anew from column " + std::to_string(columns.front());
}

// Calls `change` for each date in the row, also within a list.
template <class Change>
void forEachDate(standin::Row& row, const Change& change)
{
    constexpr std::size_t kLength = std::size("2015-08-01 12:00:00") - 1;
    for (std::string& cell : row) {
        std::vector<std::string> pieces = standin::cut(cell, '_');
        for (std::string& piece : pieces) {
            if (piece.size() != kLength || piece[4] != '-') continue;
            change(piece);
        }
        cell = standin::join(pieces, "_");
    }
}

// Moves all dates of a row by the same time, so that one of them is ten minutes, a day or a year
// away at most. A roam takes some minutes.
void move(standin::Row& row, std::time_t now, Dice& dice)
{
    constexpr long kReaches[] = {600, standin::kDaySeconds, 365 * standin::kDaySeconds};
    std::vector<std::time_t> dates;
    forEachDate(row, [&](const std::string& date) { dates.push_back(standin::readDate(date)); });
    if (dates.empty()) return;
    const long reach = kReaches[dice.below(std::size(kReaches))];
    const std::time_t aim = now - reach + dice.below(2 * reach);
    const std::time_t shift = aim - dates[dice.below(std::ssize(dates))];
    forEachDate(row, [shift](std::string& date) {
        date = standin::dateText(standin::readDate(date) + shift);
    });
}

bool isWanted(const std::string& table)
{
    const char* const wanted = std::getenv("VELNOR_TABLES");
    return !wanted || std::ranges::count(standin::cut(wanted, ' '), table) > 0;
}

}  // namespace

std::string changeWorld(ServerTables& world, int seed, std::time_t now)
{
    std::string changes;
    for (const auto& [name, rows, values] : kRules) {
        if (!isWanted(name)) continue;
        Dice dice(seed, name);
        std::string change;
        Table table = world.rows(name);
        if (dice.decide()) change += reshape(table, rows, dice);
        if (dice.decide() && !values.empty())
            change += deal(table, values[dice.below(std::ssize(values))], dice);
        if (dice.decide()) {
            const Table before = table;
            for (standin::Row& row : table) {
                move(row, now, dice);
            }
            if (table != before) change += " at other times";
        }
        if (change.empty()) continue;
        world.change(name, [&table](Table& rows) { rows = table; });
        changes += (changes.empty() ? "" : ", ") + (name + change);
    }
    return changes;
}
