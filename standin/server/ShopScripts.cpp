#include <utility>

#include "standin/server/Belongings.h"
#include "standin/server/Kinds.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

// How often the player has bought something, in a table of ids and numbers.
long bought(Call& call, const std::string& shop, const std::string& id)
{
    const Row* const row = find(call.player().table(shop), 0, id);
    return row ? number(*row, 1) : 0;
}

void countPurchase(Call& call, const std::string& shop, const std::string& id, long limit)
{
    const long before = bought(call, shop, id);
    if (limit && before >= limit) throw Refusal{"PARAM_ERROR", {"sold out"}};
    Table& purchases = call.player().table(shop);
    Row* row = find(purchases, 0, id);
    if (!row) row = &purchases.emplace_back(Row{id});
    set(*row, 1, before + 1);
}

// ",5:0,7:1": offers 5 and 7, the second one at its sale.
Fields tellPurchases(Call& call)
{
    std::vector<std::string> counts;
    for (const std::string& offer : call.list("get_ids")) {
        if (offer.empty()) continue;
        const std::string id = cut(offer, ':')[0];
        counts.push_back(id + ":" + std::to_string(bought(call, "purchases", id)));
    }
    return {join(counts, "@")};
}

// The columns of an offer at its usual price, and while it is on sale.
Fields purchase(Call& call)
{
    const Row offer = find(call.table("master/17"), call.field("shop_id"));
    if (offer.empty()) throw Refusal{"DATA_NONE", {"no such offer"}};
    const bool onSale = call.field("sale_flg") == "1";
    const std::size_t goods = onSale ? 10 : 2;
    const std::size_t price = onSale ? 12 : 6;
    Belongings belongings(call);
    const std::string money = number(offer, price) == 1 ? "GAME_MONEY" : "REAL_MONEY";
    const Goods cost{money, "0", number(offer, price + 1)};
    if (belongings.count(money) < cost.amount) throw Refusal{"PARAM_ERROR", {"too expensive"}};
    countPurchase(call, "purchases", offer[0], number(offer, onSale ? 17 : 16));
    belongings.pay({cost});

    bool hasItems = false;
    for (Goods thing : readGoods(offer[goods], call.data)) {
        thing.amount *= number(offer, goods + 1);
        belongings.add(thing);
        hasItems = hasItems || thing.kind == "ITEM";
    }
    return {hasItems ? "1" : "0"};
}

Fields tellTrades(Call& call)
{
    const Table& trades = call.player().table("trades");
    std::vector<std::string> lines;
    for (const Row& trade : trades) {
        lines.push_back(join(trade, "\t"));
    }
    return {std::to_string(trades.size()) + ":" + join(lines, "\n")};
}

Fields tradeSouls(Call& call)
{
    const Row offer = find(call.table("soul-shop"), call.field("soul_id"));
    if (offer.empty()) throw Refusal{"DATA_NONE", {"no such offer"}};
    Belongings belongings(call);
    const Goods cost{"SOUL", "0", number(offer, 5)};
    if (belongings.count("SOUL") < cost.amount) throw Refusal{"PARAM_ERROR", {"too few souls"}};
    countPurchase(call, "trades", offer[0], number(offer, 7));
    belongings.pay({cost});
    belongings.add({kindName(offer[2], call.data), offer[8], number(offer, 6)});
    return {};
}

// --- Stones that come on top of bought ones

// What the next purchase of a product brings, from settings/09-stone-bonus.txt.
void addBonus(Call& call, const std::string& product, long before, Fields& answer)
{
    const Row rule = find(call.table("settings/9"), product);
    Belongings belongings(call);
    if (before < number(rule, 2)) {
        belongings.add({"REAL_MONEY", "0", number(rule, 3 + static_cast<std::size_t>(before))});
        answer[0] = "1";
    }
    if (before == 0) {
        for (const Goods& reward : readGoods(text(rule, 1), call.data)) {
            belongings.add(reward);
        }
        answer[1] = "1";
    }
}

// A product was bought, or (0) the game collects what is still waiting.
Fields collectStoneBonus(Call& call)
{
    Table& bonus = call.player().table("stone_bonus");
    if (bonus.size() < 4) throw Refusal{"DATA_NONE", {"no bonus"}};
    Fields answer(6, "0");
    const std::string product = call.field("now_buy_id");
    if (number(product) > 0 && number(product) <= 6) {
        const auto column = static_cast<std::size_t>(1 + number(product));
        addBonus(call, product, number(bonus[0], column), answer);
        set(bonus[0], column, number(bonus[0], column) + 1);
        if (std::exchange(bonus[1][0], "0") == "1") {
            const long stones = number(call.data.define("BEGINNER_STONE_BUY_BONUS_NUM"));
            Belongings(call).add({"REAL_MONEY", "0", stones});
            answer[4] = "1";
        }
    }
    bonus[3][0] = "0";
    answer[2] = join(bonus[0], "@");
    answer[3] = bonus[1][0];
    answer[5] = bonus[2][0];
    return answer;
}

Fields selectSummonPoints(Call& call)
{
    const Row* const points =
        find(call.player().table("summon_points"), 0, call.field("holding_id"));
    if (!points) return {"0@0", ""};
    return {text(*points, 1) + "@1", join(cut(text(*points, 2), '_'), "@")};
}

}  // namespace

Scripts shopScripts()
{
    return {
        {"/user_shop/get_buy_num.php", tellPurchases},
        {"/shop/purchase.php", purchase},
        {"/soul_shop/soul_shop_list.php", wholeTable("soul-shop", {.columns = "\t", .rows = "\n"})},
        {"/soul_shop/user_soul_list.php", tellTrades},
        {"/soul_shop/soul_trade.php", tradeSouls},
        {"/user_stone_buy_bonus/select.php", fields("player/stone_bonus")},
        {"/user_stone_buy_bonus/update.php", collectStoneBonus},
        {"/user_gacha_point/select.php", selectSummonPoints},
    };
}

}  // namespace standin
