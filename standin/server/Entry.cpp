#include "standin/server/Entry.h"

#include <algorithm>
#include <cmath>

#include "standin/server/Belongings.h"

namespace standin {

namespace {

constexpr std::size_t kDungeonArea = 1, kDungeonGroup = 6, kDungeonCost = 7;
constexpr std::size_t kAreaSeries = 7;
constexpr std::size_t kPackCostRate = 10;
constexpr std::size_t kSeriesMode = 5, kSeriesStages = 6;  // of events/current.txt
constexpr std::size_t kClears = 2, kShown = 3;             // of the player's table "series"
constexpr std::size_t kEffectType = 3;
constexpr long kBeginsAnew = 3;
constexpr long kEffectSeconds = 86400;

// In percent: up to 100 it comes off the cost, above 100 it is the cost.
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

// The cost that the player's packs leave, in thousandths; 0: they leave all of it.
long packRate(const Call& call)
{
    const bool multiplies = call.data.define("USER_APPPACK_PLURAL_TYPE") ==
                            call.data.define("USER_APPPACK_PLURAL_TYPE_CALC");
    long rate = 0;
    for (const Row& pack : activePacks(call)) {
        const long own = number(pack, kPackCostRate);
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
    for (const std::string& entry : cut(list, '_')) {
        const Row parts = cut(entry, ':');
        if (text(parts, 0) == group) return number(parts, 1);
    }
    return 0;
}

void noteSeriesStage(Call& call, const std::string& seriesId, const std::string& group)
{
    const Row event = find(call.table("events/current"), seriesId);
    const long length = valueOfGroup(text(event, kSeriesStages), group);
    if (length == 0) return;
    Table& all = call.player().table("series");
    Row* series = find(all, 1, seriesId);
    if (!series) series = &all.emplace_back(Row{"0", seriesId, "", ""});

    const long clears = valueOfGroup(series->at(kClears), group);
    const long index =
        number(event, kSeriesMode) == kBeginsAnew ? clears % length : std::min(clears, length - 1);
    Row shown = cut(series->at(kShown), '_');
    std::erase_if(shown, [&](const std::string& entry) {
        return entry.empty() || entry.starts_with(group + ":");
    });
    shown.push_back(group + ":" + std::to_string(index + 1));
    series->at(kShown) = join(shown, "_");
}

}  // namespace

// Rounds as the game does, so that both take the same points.
long entryCost(const Call& call, const Row& dungeon, bool isQuest)
{
    long cost = number(dungeon, kDungeonCost);
    if (isQuest) return cost;
    const long value = campaignRate(call, dungeon[kDungeonArea]);
    const long percent = value < 0 ? 100 - value : value;
    const long part = cost * percent / 100;
    cost = percent > 100 ? part : cost - part;
    const auto rate = static_cast<double>(packRate(call));
    return rate == 0 ? cost : std::lround(std::floor(static_cast<double>(cost) * (rate / 1000)));
}

void noteEntry(Call& call, const Row& dungeon)
{
    for (const char* const table : {"dungeons", "event_dungeons"}) {
        Row* const state = find(call.player().table(table), 1, dungeon[0]);
        if (state && text(*state, 2) == call.data.define("USER_ADVENTURE_STATE_NEW"))
            state->at(2) = call.data.define("USER_ADVENTURE_STATE_NORMAL");
    }
    const Row area = find(call.table("master/0"), dungeon[kDungeonArea]);
    if (number(area, kAreaSeries)) noteSeriesStage(call, area[kAreaSeries], dungeon[kDungeonGroup]);
}

// A resumed run reads the item from the effect's text.
Fields confirmBattleItems(Call& call)
{
    const std::string speedUp = call.data.define("ITEM_EFFECT_TYPE_BATTLE_SPEED_UP");
    Table& effects = call.player().table("effects");
    std::erase_if(effects, [&](const Row& effect) { return text(effect, kEffectType) == speedUp; });
    for (const std::string& confirmed : call.list("confirmed_data")) {
        const Row parts = cut(confirmed, ':');
        const std::string item = text(parts, 1);
        if (text(parts, 0) != speedUp) continue;
        if (Belongings(call).count("ITEM", item) < 1) throw Refusal{"PARAM_ERROR", {"no " + item}};
        effects.push_back({"0", std::to_string(nextNumber(effects)), item, speedUp, item,
                           dateText(call.now + kEffectSeconds)});
    }
    return {};
}

}  // namespace standin
