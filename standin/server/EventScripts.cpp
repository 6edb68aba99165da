#include <algorithm>

#include "standin/server/Belongings.h"
#include "standin/server/Kinds.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

// The tables under "events/trades".
enum Offer : std::size_t { kKind, kId, kPrice, kListId, kOfferEnd = 5 };

// The trade outlasts its event by some days.
bool isTradeOpen(const Call& call, const std::string& ranking)
{
    Table areas = call.table(area::kTable);
    const Row* const area = find(areas, area::kRanking, ranking);
    if (!area) return false;
    return std::ranges::any_of(call.table(event::kTable), [&](const Row& event) {
        return event[0] == area->at(0) &&
               call.now <= std::max(readDate(text(event, event::kUntil)),
                                    readDate(text(event, event::kTradeUntil)));
    });
}

// Replies the points that are left, and the kind of the goods.
Fields trade(Call& call)
{
    const std::string ranking = std::to_string(number(call.field("ranking_id")));
    if (!isTradeOpen(call, ranking)) throw Refusal{"EVENT_DUNGEN_END_ERROR", {"over"}};
    Table offers = call.table("events/trades/" + ranking);
    const Row* const offer = find(offers, kListId, call.field("list_id"));
    if (!offer || readDate(text(*offer, kOfferEnd)) < call.now)
        throw Refusal{"EVENT_TRADE_ITEM_DATE_ERROR", {"no longer offered"}};

    Row* const points = find(call.player().table("rankings"), 0, ranking);
    const long left = (points ? number(*points, ranking::kHeldPoints) : 0) - number(*offer, kPrice);
    if (!points || left < 0) throw Refusal{"PARAM_ERROR", {"too few points"}};
    set(*points, ranking::kHeldPoints, left);
    Belongings(call).add({kindName(offer->at(kKind), call.data), offer->at(kId)});
    return {std::to_string(left), offer->at(kKind)};
}

// Ranks the player among the other players, whose points follow from their levels.
Fields listRanking(Call& call)
{
    constexpr long kPointsPerLevel = 90;
    enum : std::size_t { kRank = 1, kPoints };
    Player& player = call.player();
    const Row* const leader =
        find(player.table("monsters"), kKey, call.charaColumn(chara::kLeader));
    const Row earned = find(call.table("player/rankings"), call.field("ranking_id"));

    // own id | rank | points | monster | name
    Table rows{{call.field("own_id"), "", std::to_string(number(earned, ranking::kTotalPoints)),
                leader ? leader->at(ownMonster::kKind) : "0", call.charaColumn(chara::kName)}};
    for (const Row& other : call.table(other::kTable)) {
        const long points = number(other, other::kLevel) * kPointsPerLevel +
                            number(other, other::kId) % kPointsPerLevel;
        rows.push_back({other[other::kId], "", std::to_string(points),
                        text(cut(text(other, other::kLeader), ':'), 0), text(other, other::kName)});
    }
    std::ranges::stable_sort(rows, std::greater(),
                             [](const Row& row) { return number(row, kPoints); });
    Fields reply{std::to_string(rows.size())};
    for (Row& row : rows) {
        set(row, kRank, static_cast<long>(reply.size()));
        reply.push_back(join(row, "@"));
    }
    return reply;
}

}  // namespace

Scripts eventScripts()
{
    return {
        {"/event_adventure/list.php", fields("#events/current events/current")},
        {"/event_adventure/all_list.php", fields("#events/all events/all")},
        {"/event_adventure/dialog.php", scenes("events/talks/{event_id}")},
        // Needs no change: noteEntry() records an event's dungeon when it is first entered.
        {"/user_event_adventure/check_event_entry.php", fields("")},
        {"/user_event_ranking/get_tradelist.php", fields("events/trades/{event_id}")},
        {"/user_event_ranking/conf_trade.php", trade},
        {"/user_event_ranking/get_ranking_list.php", listRanking},
    };
}

}  // namespace standin
