#include <algorithm>

#include "standin/server/Belongings.h"
#include "standin/server/Kinds.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

// Columns of the tables "events/current", "events/trades" and "player/rankings".
enum Event : std::size_t { kEventEnd = 2, kTradeEnd = 9 };
enum Offer : std::size_t { kKind, kId, kPrice, kListId, kOfferEnd = 5 };
enum Points : std::size_t { kHeld = 1, kTotal };
constexpr std::size_t kRankingOfArea = 6;
// Of "user_chara".
constexpr char kNameColumn[] = "2";
constexpr char kLeaderColumn[] = "3";

// The trade outlasts its event by some days.
bool isTradeOpen(const Call& call, const std::string& ranking)
{
    Table areas = call.table("master/0");
    const Row* const area = find(areas, kRankingOfArea, ranking);
    const Row event = area ? find(call.table("events/current"), area->at(0)) : Row();
    return call.now <= std::max(readDate(text(event, kEventEnd)), readDate(text(event, kTradeEnd)));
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
    const long left = (points ? number(*points, kHeld) : 0) - number(*offer, kPrice);
    if (!points || left < 0) throw Refusal{"PARAM_ERROR", {"too few points"}};
    set(*points, kHeld, left);
    Belongings(call).add({kindName(offer->at(kKind), call.data), offer->at(kId)});
    return {std::to_string(left), offer->at(kKind)};
}

// The player among the others, whose points follow from their level.
Fields listRanking(Call& call)
{
    constexpr long kPointsPerLevel = 90;
    constexpr std::size_t kPoints = 2;
    Player& player = call.player();
    const Row* const leader =
        find(player.table("monsters"), 1, player.value("user_chara", kLeaderColumn));
    const Row earned = find(call.table("player/rankings"), call.field("ranking_id"));

    // own id | rank | points | monster | name
    Table rows{{call.field("own_id"), "", std::to_string(number(earned, kTotal)),
                leader ? leader->at(2) : "0", player.value("user_chara", kNameColumn)}};
    for (const Row& other : call.table("others")) {
        const long points = number(other, 3) * kPointsPerLevel + number(other, 0) % kPointsPerLevel;
        rows.push_back({other[0], "", std::to_string(points), text(cut(text(other, 6), ':'), 0),
                        text(other, 1)});
    }
    std::ranges::stable_sort(rows, std::greater(),
                             [](const Row& row) { return number(row, kPoints); });
    Fields reply{std::to_string(rows.size())};
    for (Row& row : rows) {
        set(row, 1, static_cast<long>(reply.size()));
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
        {"/user_event_adventure/check_event_entry.php", fields("")},
        {"/user_event_ranking/get_tradelist.php", fields("events/trades/{event_id}")},
        {"/user_event_ranking/conf_trade.php", trade},
        {"/user_event_ranking/get_ranking_list.php", listRanking},
    };
}

}  // namespace standin
