#include <algorithm>
#include <utility>

#include "standin/server/Belongings.h"
#include "standin/server/Kinds.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

constexpr long kStoneProducts = 6;  // the packs follow
constexpr long kBeginnerProduct = 1;

// Columns
constexpr char kPaidStones[] = "2";  // of user_data
constexpr char kBoxLevel[] = "8";    // of user_chara
constexpr std::size_t kOfferFrom = 8, kOfferSaleFrom = 14;
constexpr std::size_t kPackFrom = 3, kPackGold = 7, kPackBoxLevels = 21;
constexpr std::size_t kPoints = 1, kTradeCounts = 2, kTradeSeen = 3;  // of summon_points

constexpr struct
{
    std::size_t column;
    const char* kind;
} kPackContents[] = {{22, "MONSTER"}, {23, "WEAPON"}, {26, "ITEM"}, {27, "AVATAR"}};

Refusal offSale()
{
    return {"EVENT_TRADE_ITEM_DATE_ERROR", {"no longer on sale"}};
}

std::string joinRows(const Table& rows, const std::string& columnJoint, const std::string& rowJoint)
{
    std::vector<std::string> joined;
    for (const Row& row : rows) {
        joined.push_back(join(row, columnJoint));
    }
    return join(joined, rowJoint);
}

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
    const bool onSale = call.field("sale_flg") == "1";
    if (!isWithinDates(offer, kOfferFrom, call.now) ||
        (onSale && !isWithinDates(offer, kOfferSaleFrom, call.now)))
        throw offSale();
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
    return {std::to_string(trades.size()) + ":" + joinRows(trades, "\t", "\n")};
}

Fields tradeSouls(Call& call)
{
    const Row offer = find(call.table("soul-shop"), call.field("soul_id"));
    if (offer.empty()) throw offSale();
    Belongings belongings(call);
    const Goods cost{"SOUL", "0", number(offer, 5)};
    if (belongings.count("SOUL") < cost.amount) throw Refusal{"PARAM_ERROR", {"too few souls"}};
    countPurchase(call, "trades", offer[0], number(offer, 7));
    belongings.pay({cost});
    belongings.add({kindName(offer[2], call.data), offer[8], number(offer, 6)});
    return {};
}

// --- The phone's store

Fields checkPack(Call& call)
{
    const std::string id = call.field("buy_id");
    if (find(call.player().table("packs"), 0, id))
        throw Refusal{"APPPACK_ERROR", {"bought already"}};
    if (!isWithinDates(find(call.table("packs"), id), kPackFrom, call.now)) throw offSale();
    return {};
}

void givePack(Call& call, const std::string& id)
{
    const Row pack = find(call.table("packs"), id);
    Table& owned = call.player().table("packs");
    if (pack.empty() || find(owned, 0, id)) throw Refusal{"APPPACK_ERROR", {"not for sale"}};
    owned.push_back({id, dateText(call.now)});

    Belongings belongings(call);
    belongings.add({"GAME_MONEY", "0", number(pack, kPackGold)});
    for (const auto& [column, kind] : kPackContents) {
        if (number(pack, column) != 0) belongings.add({kind, text(pack, column)});
    }
    std::string& level = call.player().value("user_chara", kBoxLevel);
    const long highest = std::min<long>(number(call.data.define("USER_CHARA_MONSTER_LV_MAX")),
                                        std::ssize(call.table("levels/4")));
    level = std::to_string(
        std::max(number(level), std::min(number(level) + number(pack, kPackBoxLevels), highest)));
}

// The Java part reports a sale. This server takes its word: there is no store to ask.
Fields settle(Call& call)
{
    const Table products = call.table("stone-prices");
    const long product = number(call.field("product"));
    if (product < 1 || product > std::ssize(products))
        throw Refusal{"PARAM_ERROR", {"no such product"}};
    if (product > kStoneProducts) givePack(call, std::to_string(product - kStoneProducts));
    std::string& paid = call.player().value("user_data", kPaidStones);
    const long stones = number(products[static_cast<std::size_t>(product - 1)], 1);
    paid = std::to_string(number(paid) + stones);
    return {};
}

// --- Bonuses for buying stones

void sendStones(Call& call, long stones)
{
    Belongings(call).send("魔王石の購入ボーナス", "お買いあげ、ありがとうございます。",
                          {"REAL_MONEY", "0", stones});
}

// Adds the bonus for the next purchase of a product, from settings/09-stone-bonus.txt.
void addBonus(Call& call, const std::string& product, long before, Fields& answer)
{
    const Table rules = call.table("settings/9");
    if (!isWithinDates(find(rules, "all"), 2, call.now)) return;
    const Row rule = find(rules, product);
    Belongings belongings(call);
    if (before < number(rule, 2)) {
        sendStones(call, number(rule, 3 + static_cast<std::size_t>(before)));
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
    if (number(product) > 0 && number(product) <= kStoneProducts) {
        const auto column = static_cast<std::size_t>(1 + number(product));
        addBonus(call, product, number(bonus[0], column), answer);
        set(bonus[0], column, number(bonus[0], column) + 1);
        if (number(product) == kBeginnerProduct && std::exchange(bonus[1][0], "0") == "1") {
            sendStones(call, number(call.data.define("BEGINNER_STONE_BUY_BONUS_NUM")));
            answer[4] = "1";
        }
    }
    bonus[3][0] = "0";
    answer[2] = join(bonus[0], "@");
    answer[3] = bonus[1][0];
    answer[5] = bonus[2][0];
    return answer;
}

// --- The trade of summon points

Row& pointAccount(Call& call, const std::string& round)
{
    Table& accounts = call.player().table("summon_points");
    Row* account = find(accounts, 0, round);
    if (!account) account = &accounts.emplace_back(Row{round, "0"});
    account->resize(kTradeSeen + 1);
    return *account;
}

Table tradeCounts(const Row& account)
{
    Table counts;
    if (text(account, kTradeCounts).empty()) return counts;
    for (const std::string& count : cut(account[kTradeCounts], '_')) {
        counts.push_back(cut(count, ':'));
    }
    return counts;
}

Fields selectSummonPoints(Call& call)
{
    const Row account = find(call.table("player/summon_points"), call.field("holding_id"));
    const bool isNew = number(account, kTradeSeen) == 0;
    return {std::to_string(number(account, kPoints)) + (isNew ? "@1" : "@0"),
            joinRows(tradeCounts(account), ":", "@")};
}

Fields listPointTrades(Call& call)
{
    const Table trades = call.table("summon-trades");
    return {std::to_string(trades.size()), joinRows(trades, ":", "@")};
}

// The reward as the reply names it: its kind, and for a monster the id, the skill and the number.
std::string givePointReward(Call& call, const Row& trade)
{
    for (const Goods& reward : readGoods(text(trade, 1) + ":" + text(trade, 2), call.data)) {
        Belongings(call).add(reward);
        if (reward.kind != "MONSTER") continue;
        const Row& monster = call.player().table("monsters").back();
        return join({trade[1], monster[2], monster[6], monster[1]}, "@");
    }
    return text(trade, 1);
}

Fields tradePoints(Call& call)
{
    const Table rounds = call.table("summon-points");
    const Row trade = find(call.table("summon-trades"), call.field("trade_id"));
    if (trade.empty() || rounds.empty() || !isWithinDates(rounds[0], 3, call.now)) throw offSale();

    Row& account = pointAccount(call, rounds[0][0]);
    Table counts = tradeCounts(account);
    Row* count = find(counts, 0, trade[0]);
    if (!count) count = &counts.emplace_back(Row{trade[0], "0"});
    const long left = number(account, kPoints) - number(trade, 3);
    const long limit = number(trade, 4);
    if (left < 0) throw Refusal{"PARAM_ERROR", {"too few points"}};
    if (limit && number(*count, 1) >= limit) throw Refusal{"PARAM_ERROR", {"sold out"}};

    set(*count, 1, number(*count, 1) + 1);
    set(account, kPoints, left);
    account[kTradeCounts] = joinRows(counts, ":", "_");
    return {"0@" + std::to_string(left), "0", joinRows(counts, "-", "@"),
            givePointReward(call, trade)};
}

Fields updateTradeFlags(Call& call)
{
    set(pointAccount(call, call.field("holding_id")), kTradeSeen, call.field("new_flg") == "0");
    return {};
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
        {"/user_apppack/check.php", checkPack},
        {"/settlement/google_play/settlement.php", settle},
        {"/gacha/get_tradelist.php", listPointTrades},
        {"/user_gacha_point/select.php", selectSummonPoints},
        {"/user_gacha_point/conf_trade.php", tradePoints},
        {"/user_gacha_point/update.php", updateTradeFlags},
    };
}

}  // namespace standin
