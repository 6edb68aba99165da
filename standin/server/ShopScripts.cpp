#include <algorithm>
#include <utility>

#include "standin/server/Belongings.h"
#include "standin/server/Kinds.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

constexpr long kStoneProducts = 6;  // the packs follow
constexpr long kBeginnerProduct = 1;

// The special-item shop, master/17. The count of sets follows the goods, the price the currency.
enum Offer : std::size_t {
    kGoods = 2,
    kCurrency = 6,
    kOfferFrom = 8,
    kSaleGoods = 10,
    kSaleCurrency = 12,
    kSaleFrom = 14,
    kLimit = 16,
    kSaleLimit
};
enum SoulOffer : std::size_t { kSoulKind = 2, kSouls = 5, kSoulAmount, kSoulLimit, kSoulGoodsId };
constexpr const char* kSoulKinds[] = {"",      "GAME_MONEY", "REAL_MONEY", "LOGIN_MEDAL", "WEAPON",
                                      "TITLE", "MONSTER",    "AVATAR",     "ITEM"};
// The player's table "summon_points", and the table "summon-trades".
enum PointAccount : std::size_t { kPoints = 1, kTradeCounts, kTradeSeen };
enum PointTrade : std::size_t { kRewardKind = 1, kRewardValue, kTradePrice, kTradeLimit };
// A product's row in settings/9; the stones for each purchase follow kBonusPurchases.
enum BonusRule : std::size_t { kFirstReward = 1, kBonusPurchases };
// The rows of the player's table "stone_bonus", and the fields of the reply to a collection.
enum BonusRow : std::size_t {
    kPurchaseCounts,
    kHasBeginnerBonus,
    kSecondFlag,
    kBonusWaits,  // above 0 while an order's bonus hasn't been collected
    kBonusRows
};
// The player's table "orders": what the store has sold.
enum StoreOrder : std::size_t { kOrderNumber, kProduct, kBooked, kOrderBonusWaits };
enum BonusField : std::size_t {
    kGotStones,
    kGotReward,
    kCountsField,
    kBeginnerField,
    kGotBeginnerBonus,
    kSecondFlagField,
    kBonusFields
};

constexpr struct
{
    std::size_t column;
    const char* kind;
} kPackContents[] = {{pack::kMonster, "MONSTER"},
                     {pack::kWeapon, "WEAPON"},
                     {pack::kItem, "ITEM"},
                     {pack::kAvatar, "AVATAR"}};

Refusal offSale()
{
    return {"EVENT_TRADE_ITEM_DATE_ERROR", {"no longer on sale"}};
}

// How often the player has bought something, in a table of ids and numbers.
long bought(Call& call, const std::string& shop, const std::string& id)
{
    const Row* const row = find(call.player().table(shop), 0, id);
    return row ? number(*row, 1) : 0;
}

void countPurchase(Call& call, const std::string& shop, const std::string& id, long limit)
{
    if (limit && bought(call, shop, id) >= limit) throw Refusal{"PARAM_ERROR", {"sold out"}};
    increase(findOrAdd(call.player().table(shop), 0, {id}), 1);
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

// Replies whether the player's items have changed.
Fields purchase(Call& call)
{
    const Row offer = find(call.table("master/17"), call.field("shop_id"));
    const bool onSale = call.field("sale_flg") == "1";
    if (!isWithinDates(offer, kOfferFrom, call.now) ||
        (onSale && !isWithinDates(offer, kSaleFrom, call.now)))
        throw offSale();
    const std::size_t goods = onSale ? kSaleGoods : kGoods;
    const std::size_t currency = onSale ? kSaleCurrency : kCurrency;
    Belongings belongings(call);
    const std::string money = number(offer, currency) == 1 ? "GAME_MONEY" : "REAL_MONEY";
    const Goods cost{money, "0", number(offer, currency + 1)};
    countPurchase(call, "purchases", offer[0], number(offer, onSale ? kSaleLimit : kLimit));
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
    return {std::to_string(trades.size()) + ":" + join(joinRows(trades, "\t"), "\n")};
}

Fields tradeSouls(Call& call)
{
    const Row offer = find(call.table("soul-shop"), call.field("soul_id"));
    if (offer.empty()) throw offSale();
    Belongings belongings(call);
    const long kind = number(offer, kSoulKind);
    if (kind < 1 || kind >= std::ssize(kSoulKinds)) throw Refusal{"PARAM_ERROR", {"no such kind"}};
    const Goods cost{"SOUL", "0", number(offer, kSouls)};
    countPurchase(call, "trades", offer[0], number(offer, kSoulLimit));
    belongings.pay({cost});
    belongings.add({kSoulKinds[kind], offer[kSoulGoodsId], number(offer, kSoulAmount)});
    return {};
}

// --- The phone's store

Fields checkPack(Call& call)
{
    const std::string id = call.field("buy_id");
    if (find(call.player().table("packs"), 0, id))
        throw Refusal{"APPPACK_ERROR", {"bought already"}};
    if (!isWithinDates(find(call.table(pack::kTable), id), pack::kFrom, call.now)) throw offSale();
    return {};
}

void givePack(Call& call, const std::string& id)
{
    const Row pack = find(call.table(pack::kTable), id);
    Table& owned = call.player().table("packs");
    if (pack.empty() || find(owned, 0, id)) throw Refusal{"APPPACK_ERROR", {"not for sale"}};
    owned.push_back({id, dateText(call.now)});

    Belongings belongings(call);
    belongings.add({"GAME_MONEY", "0", number(pack, pack::kGold)});
    for (const auto& [column, kind] : kPackContents) {
        if (number(pack, column) != 0) belongings.add({kind, text(pack, column)});
    }
    std::string& level = call.charaColumn(chara::kMonsterBox);
    const long highest = std::min<long>(number(call.data.define("USER_CHARA_MONSTER_LV_MAX")),
                                        std::ssize(call.table("levels/4")));
    level = std::to_string(
        std::max(number(level), std::min(number(level) + number(pack, pack::kBoxLevels), highest)));
}

// --- Bonuses for buying stones

// Whether the game will ask for a bonus after this purchase.
bool bringsBonus(const Call& call, const Table& bonus, long product)
{
    const Table rules = call.table("settings/9");
    const Row rule = find(rules, std::to_string(product));
    const long before = number(bonus[kPurchaseCounts], static_cast<std::size_t>(1 + product));
    return (product == kBeginnerProduct && text(bonus[kHasBeginnerBonus], 0) == "1") ||
           (isWithinDates(find(rules, "all"), 2, call.now) &&
            before < number(rule, kBonusPurchases));
}

// The Java part reports a sale. This server takes its word: there is no store to ask. It repeats an
// order until it is answered, so one that is booked already is only confirmed.
Fields settle(Call& call)
{
    const std::string order = call.field("order");
    if (order.empty()) throw Refusal{"PARAM_ERROR", {"an order needs a number"}};
    Table& orders = call.player().table("orders");
    if (find(orders, kOrderNumber, order)) return {};

    const Table products = call.table("stone-prices");
    const long product = number(call.field("product"));
    if (product < 1 || product > std::ssize(products))
        throw Refusal{"PARAM_ERROR", {"no such product"}};
    if (product > kStoneProducts) givePack(call, std::to_string(product - kStoneProducts));
    Table& bonus = call.player().table("stone_bonus");
    // A kill may come before the game has asked for the bonus.
    const bool waits = product <= kStoneProducts && bonus.size() == kBonusRows &&
                       bringsBonus(call, bonus, product);
    if (waits) set(bonus[kBonusWaits], 0, product);
    orders.push_back({order, std::to_string(product), dateText(call.now), waits ? "1" : "0"});
    const long stones = number(products[static_cast<std::size_t>(product - 1)], 1);
    increase(call.dataColumn(userData::kPaidStones), stones);
    return {};
}

void sendStones(Call& call, long stones)
{
    Belongings(call).send("魔王石の購入ボーナス", "お買いあげ、ありがとうございます。",
                          {"REAL_MONEY", "0", stones});
}

// Adds the bonus for the next purchase of a product, from settings/09-stone-bonus.txt. An order has
// the bonus that was offered when it was placed.
void addBonus(Call& call, const Row& order, long before, Fields& reply)
{
    const Table rules = call.table("settings/9");
    if (!isWithinDates(find(rules, "all"), 2, readDate(order[kBooked]))) return;
    const Row rule = find(rules, order[kProduct]);
    Belongings belongings(call);
    if (before < number(rule, kBonusPurchases)) {
        sendStones(call, number(rule, kBonusPurchases + 1 + static_cast<std::size_t>(before)));
        reply[kGotStones] = "1";
    }
    if (before == 0) {
        for (const Goods& reward : readGoods(text(rule, kFirstReward), call.data)) {
            belongings.add(reward);
        }
        reply[kGotReward] = "1";
    }
}

// The request names the product that was bought, or 0 at a launch. Both collect what waits, so that
// a repeated request brings nothing twice.
Fields collectStoneBonus(Call& call)
{
    Table& bonus = call.player().table("stone_bonus");
    if (bonus.size() < kBonusRows) throw Refusal{"DATA_NONE", {"no bonus"}};
    Fields reply(kBonusFields, "0");
    for (Row& order : call.player().table("orders")) {
        if (number(order, kOrderBonusWaits) == 0) continue;
        set(order, kOrderBonusWaits, 0);
        const auto column = static_cast<std::size_t>(1 + number(order, kProduct));
        addBonus(call, order, number(bonus[kPurchaseCounts], column), reply);
        increase(bonus[kPurchaseCounts], column);
        if (number(order, kProduct) == kBeginnerProduct &&
            std::exchange(bonus[kHasBeginnerBonus][0], "0") == "1") {
            sendStones(call, number(call.data.define("BEGINNER_STONE_BUY_BONUS_NUM")));
            reply[kGotBeginnerBonus] = "1";
        }
    }
    set(bonus[kBonusWaits], 0, 0);
    reply[kCountsField] = join(bonus[kPurchaseCounts], "@");
    reply[kBeginnerField] = bonus[kHasBeginnerBonus][0];
    reply[kSecondFlagField] = bonus[kSecondFlag][0];
    return reply;
}

// --- The trade of summon points

Row& pointAccount(Call& call, const std::string& round)
{
    Row& account = findOrAdd(call.player().table("summon_points"), 0, {round, "0"});
    account.resize(kTradeSeen + 1);
    return account;
}

Table tradeCounts(const Row& account)
{
    return cutRows(text(account, kTradeCounts), '_', ':');
}

Fields selectSummonPoints(Call& call)
{
    const Row account = find(call.table("player/summon_points"), call.field("holding_id"));
    const bool isNew = number(account, kTradeSeen) == 0;
    return {std::to_string(number(account, kPoints)) + (isNew ? "@1" : "@0"),
            join(joinRows(tradeCounts(account), ":"), "@")};
}

Fields listPointTrades(Call& call)
{
    const Table trades = call.table("summon-trades");
    return {std::to_string(trades.size()), join(joinRows(trades, ":"), "@")};
}

// Returns the reward as the reply names it: its kind, and for a monster its id, skill and unique
// id.
std::string givePointReward(Call& call, const Row& trade)
{
    for (const Goods& reward :
         readGoods(text(trade, kRewardKind) + ":" + text(trade, kRewardValue), call.data)) {
        Belongings(call).add(reward);
        if (reward.kind != "MONSTER") continue;
        const Row& monster = call.player().table("monsters").back();
        return join({trade[kRewardKind], monster[ownMonster::kKind], monster[ownMonster::kSkill],
                     monster[kKey]},
                    "@");
    }
    return text(trade, kRewardKind);
}

Fields tradePoints(Call& call)
{
    const Row round =
        findPresent(call.table(pointRound::kTable), pointRound::kTradedFrom, call.now);
    const Row trade = find(call.table("summon-trades"), call.field("trade_id"));
    if (trade.empty() || !isWithinDates(round, pointRound::kTradedFrom, call.now)) throw offSale();

    Row& account = pointAccount(call, round[0]);
    Table counts = tradeCounts(account);
    Row& count = findOrAdd(counts, 0, {trade[0], "0"});
    const long left = number(account, kPoints) - number(trade, kTradePrice);
    const long limit = number(trade, kTradeLimit);
    if (left < 0) throw Refusal{"PARAM_ERROR", {"too few points"}};
    if (limit && number(count, 1) >= limit) throw Refusal{"PARAM_ERROR", {"sold out"}};

    increase(count, 1);
    set(account, kPoints, left);
    account[kTradeCounts] = join(joinRows(counts, ":"), "_");
    return {"0@" + std::to_string(left), "0", join(joinRows(counts, "-"), "@"),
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
