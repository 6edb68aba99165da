#include "standin/server/Entry.h"

#include <algorithm>
#include <cmath>

#include "standin/server/Belongings.h"

namespace standin {

namespace {

constexpr long kBeginsAnew = 3;  // the mode of a series that repeats

// The area's action-point campaign, in percent: up to 100 a discount, above 100 the new cost.
long campaignRate(const Call& call, const std::string& area)
{
    const Table campaigns = call.table("settings/0");
    const Row points = campaigns.empty() ? Row() : campaigns[0];
    for (std::size_t i = 2; i + 2 < points.size(); i += 3) {
        const Row starts = cut(points[i], '_');
        const Row ends = cut(points[i + 1], '_');
        for (std::size_t k = 0; k < starts.size(); ++k) {
            if (call.now < readDate(starts[k]) || readDate(text(ends, k)) < call.now) continue;
            for (const std::string& pair : cut(points[i + 2], '.')) {
                const Row parts = cut(pair, ':');
                if (parts[0] == area) return number(parts, 1);
            }
        }
    }
    return 0;
}

// The share of the cost that remains with the player's packs, in thousandths; 0 without a discount.
long packRate(const Call& call)
{
    const bool multiplies = call.data.define("USER_APPPACK_PLURAL_TYPE") ==
                            call.data.define("USER_APPPACK_PLURAL_TYPE_CALC");
    long rate = 0;
    for (const Row& pack : activePacks(call)) {
        const long own = number(pack, pack::kCostRate);
        if (multiplies && rate != 0 && own != 0) {
            rate = static_cast<long>(static_cast<float>(rate) * (static_cast<float>(own) / 1000));
        } else {
            rate = std::max(rate, own);
        }
    }
    return rate;
}

// The number that follows the group in a list such as "1:2_2:0"; 0 when the group isn't there.
long valueOfGroup(const std::string& list, const std::string& group)
{
    return number(find(cutRows(list, '_', ':'), group), 1);
}

void noteSeriesStage(Call& call, const std::string& seriesId, const std::string& group)
{
    const Row event = find(call.table(event::kTable), seriesId);
    const long length = valueOfGroup(text(event, event::kSeriesStages), group);
    if (length == 0) return;
    Row& series = findOrAdd(call.player().table("series"), kKey, {"0", seriesId, "", ""});

    const long clears = valueOfGroup(series.at(series::kClears), group);
    const long index = number(event, event::kSeriesMode) == kBeginsAnew
                           ? clears % length
                           : std::min(clears, length - 1);
    Table shown = cutRows(series.at(series::kShown), '_', ':');
    set(findOrAdd(shown, 0, {group}), 1, index + 1);
    series.at(series::kShown) = join(joinRows(shown, ":"), "_");
}

}  // namespace

// Rounds as the game does, so that both take the same points.
long entryCost(const Call& call, const Row& dungeon, bool isQuest)
{
    long cost = number(dungeon, dungeon::kCost);
    if (isQuest) return cost;
    const long value = campaignRate(call, dungeon[dungeon::kArea]);
    const long percent = value < 0 ? 100 - value : value;
    const long part = cost * percent / 100;
    cost = percent > 100 ? part : cost - part;
    const auto rate = static_cast<double>(packRate(call));
    return rate == 0 ? cost : std::lround(std::floor(static_cast<double>(cost) * (rate / 1000)));
}

void noteEntry(Call& call, const Row& dungeon)
{
    const Row area = find(call.table(area::kTable), dungeon[dungeon::kArea]);
    const std::string unplayed = call.data.define("USER_ADVENTURE_STATE_NEW");
    // The game opens an event's dungeons by itself, so the server may not have them yet.
    if (!find(call.table(event::kTable), dungeon[dungeon::kArea]).empty())
        findOrAdd(call.player().table("event_dungeons"), kKey, {"0", dungeon[0], unplayed});
    for (const char* const table : {"dungeons", "event_dungeons"}) {
        Row* const state = find(call.player().table(table), kKey, dungeon[0]);
        if (state && text(*state, ownDungeon::kState) == unplayed)
            state->at(ownDungeon::kState) = call.data.define("USER_ADVENTURE_STATE_NORMAL");
    }
    if (number(area, area::kSeries))
        noteSeriesStage(call, area[area::kSeries], dungeon[dungeon::kGroup]);
}

// A resumed run reads the item from the effect's text.
Fields confirmBattleItems(Call& call)
{
    const std::string speedUp = call.data.define("ITEM_EFFECT_TYPE_BATTLE_SPEED_UP");
    Table& effects = call.player().table("effects");
    std::erase_if(effects,
                  [&](const Row& effect) { return text(effect, effect::kType) == speedUp; });
    for (const std::string& confirmed : call.list("confirmed_data")) {
        const Row parts = cut(confirmed, ':');
        const std::string item = text(parts, 1);
        if (text(parts, 0) != speedUp) continue;
        if (Belongings(call).count("ITEM", item) < 1) throw Refusal{"PARAM_ERROR", {"no " + item}};
        effects.push_back({"0", std::to_string(nextNumber(effects)), item, speedUp, item,
                           dateText(call.now + kDaySeconds)});
    }
    return {};
}

}  // namespace standin
