#include "standin/server/Entry.h"

#include <algorithm>
#include <cmath>

#include "standin/server/Belongings.h"
#include "standin/server/Boosts.h"

namespace standin {

namespace {

constexpr long kBeginsAnew = 3;  // the mode of a series that repeats

// The number that follows the group in a list such as "1:2_2:0"; 0 when the group isn't there.
long valueOfGroup(const std::string& list, const std::string& group)
{
    return number(find(cutRows(list, '_', ':'), group), 1);
}

void noteSeriesStage(Call& call, const std::string& seriesId, const std::string& group)
{
    const Row event = findPresent(call.table(event::kTable), event::kFrom, call.now, seriesId);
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
    // Up to 100 the value is a discount in percent, above 100 the new cost.
    const long value = campaignValue(call, Campaign::ActionPoints, dungeon[dungeon::kArea]);
    const long percent = value < 0 ? 100 - value : value;
    const long part = cost * percent / 100;
    cost = percent > 100 ? part : cost - part;
    const auto rate = static_cast<double>(packBoost(call, pack::kCostRate));  // thousandths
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
