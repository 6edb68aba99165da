#include "tests/Classes/RandomWorld.h"

#include <algorithm>
#include <cstdlib>
#include <random>

#include "standin/server/Rows.h"

using standin::Table;

namespace {

constexpr int kChance = 25;  // percent of the tables, for each way to change one

// What may happen to a table's rows.
enum Ways : unsigned {
    None = 1,   // it is empty
    Fewer = 2,  // the last rows are missing
    Moved = 4,  // the last row comes first, and so on
    Twice = 8,  // all rows come a second time
    Any = None | Fewer | Moved | Twice,
    Referred = Moved | Twice,      // other tables need each row
    Placed = None | Fewer,         // a row's place has a meaning
    Owned = None | Fewer | Moved,  // a thing that comes twice would be two
};

struct Rules
{
    const char* table;
    unsigned ways;
    // Columns whose values may change rows, those in the same braces together.
    std::vector<std::vector<std::size_t>> kinds = {};
    // Columns whose numbers may be anything from nothing to twice as much.
    std::vector<std::size_t> amounts = {};
};

// Two tables stay as they are. A bonus for stones that begins after the launch is paid at the next
// one (settings/09-stone-bonus), and a player's experience fits the levels (levels/01-experience).
const Rules kRules[] = {
    {"banners", Any, {}, {2}},
    {"book-rewards", Any, {{1}}},
    {"campaigns", Any, {{2}}},
    {"invitation", Any},
    {"material-slot", Any & ~None},
    {"notices", Any},
    {"others", Any & ~None, {{2}, {4}, {5}, {6}, {7}, {8}, {9}, {10}, {11}}},
    {"packs", Any, {{16, 17}, {19}, {20}}, {5, 7, 8, 9, 10, 11, 12, 16, 17, 19, 20, 21}},
    {"serial-banners", Any},
    {"soul-shop", Any, {{2, 3, 4, 6, 8}}, {5, 6, 7}},
    {"stages", Referred, {{1, 2}}, {4, 5}},
    {"summon-odds", Any},
    {"summon-pages", Any, {{1}, {2}}},
    {"summon-points", Any, {}, {5}},
    {"summon-rules", Any, {}, {1}},
    {"summon-trades", Any, {{1, 2}}, {3, 4}},
    {"summons", Referred, {{2}}},
    {"events/all", Any},
    {"events/current", Any},
    {"events/summons", Any, {{6}}, {1, 2, 3}},
    {"events/trades/12", Any, {{0, 1}}, {2}},
    {"events/trades/13", Any, {{0, 1}}, {2}},
    {"events/trades/14", Any, {{0, 1}}, {2}},
    {"settings/00-adventure", None, {{1, 2, 3, 4}}},
    {"settings/01-workshop", Any},
    {"settings/02-refining", Any},
    {"settings/03-display", Any},
    {"settings/04-ten-pulls", Placed},
    {"settings/05-power-ups", Any, {{1, 2}, {5}}, {6, 7, 8, 9}},
    {"settings/06-stamps", Placed, {{1, 2}}},
    {"settings/07-guest-summons", Any},
    {"settings/08-discounts", None, {}, {3}},
    {"settings/10-log-in-days", Placed, {{1, 2, 3}}},
    {"settings/11-rare-characters", Any, {{1}, {2}, {3}}},
    {"settings/12-gauge", Any, {}, {4, 5, 6, 7}},
    {"settings/13-technical", Any, {}, {4}},
    {"settings/14-free-skill-change", Placed, {}, {3}},
    {"settings/15-present-messages", Placed},
    {"settings/16-present-rules", Placed},
    {"settings/17-free-recovery", Placed, {}, {3}},
    {"settings/18-battle-buttons", Placed},
    {"settings/20-log-in-totals", Any},
    {"settings/21-notice-time", Any},
    {"settings/22-icon-texts", Placed},
    {"settings/23-event-pages", Any},
    {"settings/24-slot-prizes", Any, {{1}}},
    {"master/00-areas", Referred, {{10, 11}, {12}, {14, 15, 16}, {19}}, {8, 16, 17}},
    {"master/01-recipes", Any, {{5}}, {4, 6, 8}},
    {"master/02-monsters", Referred, {{7}, {14}}, {10, 11, 12, 13}},
    {"master/03-continents", Referred},
    {"master/04-dungeons", Referred, {{2}, {3}, {8}, {20}, {21}, {25}}, {7}},
    {"master/05-summons-by-level", Any},
    {"master/06-items", Referred, {{16}, {17}, {18}}, {10, 12, 13, 15}},
    {"master/08-skills", Any, {{3, 4, 5, 6, 7, 8}}},
    {"master/09-titles", Any},
    {"master/10-avatars", Any, {{4, 5, 6}, {8}}, {5, 6}},
    {"master/11-ultimates", Any, {{6, 7, 8, 9, 10, 11}, {12, 13, 14, 15, 16, 17}}, {2, 3, 4, 18}},
    {"master/12-talks", Any},
    {"master/13-evolutions", Any, {{3}, {4}, {5}, {6}, {7}, {9, 10, 11}}, {8}},
    {"master/14-commands", Any, {{3}}, {4, 5, 6}},
    {"master/15-quests", Any, {{4}, {5}, {6}, {7}}},
    {"master/16-actions",
     Any,
     {{1, 2, 3, 4}, {9, 10, 11}, {12, 13, 14}, {15}, {16}, {17}, {19}},
     {5, 6, 7}},
    {"master/17-shop", Any, {{6}, {19}}, {3, 7, 16}},
    {"player/monsters", 0, {{3, 4}, {5}, {6}}},
    {"player/monsters_seen", Owned},
    {"player/weapons", 0, {{4}, {5, 6}, {8, 9}}},
    {"player/weapons_seen", Owned},
    {"player/items", Owned, {}, {2}},
    {"player/effects", Owned},
    {"player/packs", Owned},
    {"player/event_dungeons", Owned},
    {"player/entries", Owned},
    {"player/rankings", Owned, {}, {1, 2}},
    {"player/series", Owned},
    {"player/mails", Owned, {{4, 5, 7}}, {7}},
    {"player/presents", Owned, {{2}, {4, 5, 7, 8, 9}}},
    {"player/presents_sent", Owned},
    {"player/titles", Owned},
    {"player/making_titles", Owned},
    {"player/avatars", Owned},
    {"player/heroes", Owned},
    {"player/log_ins", Owned, {}, {2}},
    {"player/allies", Owned},
    {"player/applied", Owned},
    {"player/applicants", Owned},
    {"player/cheers", Owned},
    {"player/summon_points", Owned, {}, {1}},
    {"player/purchases", Owned, {}, {1}},
    {"player/trades", Owned, {}, {1}},
    {"levels/02-gauge", 0, {}, {1, 2}},
    {"levels/03-making-slots", 0, {}, {1}},
    {"levels/04-monster-box", 0, {}, {1, 2}},
    {"levels/05-making-time", 0, {}, {1, 2}},
    {"levels/06-players", 0, {}, {1, 2, 3}},
    {"levels/07-union", 0, {}, {1, 2}},
};

// Tables that an operator changes while players are in the game. A pack isn't among them: what it
// does for its owner is known from the launch on.
constexpr const char* kOffers[] = {
    "campaigns",
    "soul-shop",
    "summon-pages",
    "summon-points",
    "summon-trades",
    "summons",
    "events/current",
    "events/summons",
    "events/trades/12",
    "settings/00-adventure",
    "settings/01-workshop",
    "settings/02-refining",
    "settings/04-ten-pulls",
    "settings/05-power-ups",
    "settings/07-guest-summons",
    "settings/08-discounts",
    "settings/14-free-skill-change",
    "settings/16-present-rules",
    "settings/17-free-recovery",
    "master/00-areas",
    "master/04-dungeons",
    "master/15-quests",
    "master/17-shop",
};

// The same for a seed and a table, whatever happens to the other tables.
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

std::string reshape(Table& table, unsigned ways, Dice& dice)
{
    switch (ways & 1U << dice.below(4)) {
        case None:
            table.clear();
            return " emptied";
        case Fewer:
            table.resize(std::min<std::size_t>(table.size(), 1 + dice.below(10)));
            return " cut to " + std::to_string(table.size());
        case Moved:
            std::ranges::reverse(table);
            return " reversed";
        case Twice: {
            const Table again = table;
            table.insert(table.end(), again.begin(), again.end());
            return " doubled";
        }
        default:
            return "";
    }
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

std::string scale(Table& table, std::size_t column, Dice& dice)
{
    for (standin::Row& row : table) {
        if (const long amount = standin::number(row, column))
            standin::set(row, column, amount * dice.below(5) / 2);
    }
    return " with other amounts in column " + std::to_string(column);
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

// Returns what has changed.
std::string changeTable(ServerTables& world, const Rules& rules, int seed, std::time_t now)
{
    const auto& [name, ways, kinds, amounts] = rules;
    if (!isWanted(name)) return "";
    Dice dice(seed, name);
    std::string change;
    Table table = world.rows(name);
    if (!kinds.empty() && dice.decide())
        change += deal(table, kinds[dice.below(std::ssize(kinds))], dice);
    if (!amounts.empty() && dice.decide())
        change += scale(table, amounts[dice.below(std::ssize(amounts))], dice);
    if (dice.decide()) {
        const Table before = table;
        for (standin::Row& row : table) {
            move(row, now, dice);
        }
        if (table != before) change += " at other times";
    }
    if (dice.decide()) change += reshape(table, ways, dice);
    if (change.empty()) return "";
    world.change(name, [&table](Table& rows) { rows = table; });
    return name + change;
}

// Makes the player's choices: options, and a title, a guise and a party of those at hand.
std::string choose(ServerTables& world, Dice& dice)
{
    std::string choices = " chosen:";
    const auto pick = [&](const char* table, const char* column, const standin::Row& values) {
        if (values.empty()) return;
        const std::string& value = values[dice.below(std::ssize(values))];
        world.set(table, column, value);
        choices += " " + value;
    };
    const auto valuesOf = [&world](const char* table, std::size_t column) {
        standin::Row values;
        for (const standin::Row& row : world.rows(table)) {
            values.push_back(row[column]);
        }
        return values;
    };
    for (const char* const option : setting::kOptions) {
        pick("player/user_setting", option, {"0", "1"});
    }
    pick("player/user_chara", chara::kTitle, valuesOf("player/titles", standin::kKey));
    pick("player/user_chara", chara::kAvatar, valuesOf("player/avatars", 0));
    standin::Row parties;  // those with a leader
    const Table places = world.rows("player/parties");
    for (std::size_t first = 0; first < places.size(); first += standin::partySlot::kPerParty) {
        if (standin::number(places[first], standin::partySlot::kMain) > 0)
            parties.push_back(std::to_string(first / standin::partySlot::kPerParty));
    }
    pick("player/user_chara", chara::kParty, parties);
    return choices;
}

}  // namespace

std::string changeWorld(ServerTables& world, int seed, std::time_t now)
{
    std::string changes;
    for (const Rules& rules : kRules) {
        const std::string change = changeTable(world, rules, seed, now);
        if (!change.empty()) changes += (changes.empty() ? "" : ", ") + change;
    }
    Dice dice(seed, "choices");
    return isWanted("choices") ? changes + choose(world, dice) : changes;
}

std::string changeOffers(ServerTables& world, int seed, std::time_t now)
{
    Dice dice(seed, "offers");
    const std::string name = kOffers[dice.below(std::size(kOffers))];
    return changeTable(world, *std::ranges::find(kRules, name, &Rules::table), seed, now);
}
