#include "Classes/Market/Summon/SummonRules.h"

#include <algorithm>

#include "Classes/MasterData/ItemMaster.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/GameData/SettingData.h"
#include "GameLibs/GameData/SettlementData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/UserData/UserItem.h"

namespace {

// By LotGachaData::Summon: the single draw and the ten-pull.
constexpr const char* kKindDefines[][2] = {
    {"GACHA_TYPE_REAL_MONEY", "GACHA_TYPE_REAL_MONEY_10"},
    {"GACHA_TYPE_GAME_MONEY", "GACHA_TYPE_GAME_MONEY_10"},
    {"GACHA_TYPE_REAL_COLLABO", "GACHA_TYPE_REAL_COLLABO_10"},
};

constexpr int kStonesPerDraw = 5;
constexpr int kGoldPerLevel = 75;
constexpr int kTenPullDraws = 10;
constexpr int kAnySummon = 0;  // in _ItemData::summons

// The keys of the odds settings, by LotGachaData::Summon: a single draw's and a ten-pull's.
constexpr unsigned kOddsKeys[][2] = {{1, 3}, {2, 4}, {5, 6}};

// Fields of the reply to a draw. Those after the records count from the records' end.
constexpr std::size_t kCountField = 2;
constexpr std::size_t kSpecialField = 3;
constexpr std::size_t kFirstRecordField = 4;
constexpr std::size_t kUniqueIdsOffset = 2;
constexpr std::size_t kDiscountsOffset = 3;

int discounted(const SettingData& settings, const LotGachaData& gacha, int price)
{
    if (!gacha.isTenPull) return price;
    const _DiscountGachaData discount = settings.getDiscountGacha10Data(gacha.kind(), gacha.slot);
    return static_cast<int>(discount.priceOf(static_cast<unsigned>(price)));
}

bool contains(const std::vector<int>& list, int value)
{
    return std::ranges::find(list, value) != list.end();
}

}  // namespace

int LotGachaData::kind() const
{
    return define(kKindDefines[summon][isTenPull]);
}

std::optional<LotGachaData> findSummon(int kind, int slot)
{
    for (const LotGachaData gacha :
         {LotGachaData{LotGachaData::Stone}, LotGachaData{LotGachaData::Gold},
          LotGachaData{LotGachaData::Collabo, slot}}) {
        if (gacha.kind() == kind) return gacha;
    }
    return std::nullopt;
}

bool isOddsUp(const SettingData& settings, const LotGachaData& gacha, std::time_t now)
{
    const unsigned firstKey = kOddsKeysPerSlot * static_cast<unsigned>(gacha.slot);
    return std::ranges::any_of(kOddsKeys[gacha.summon], [&](unsigned key) {
        return valueAt(settings.gachaProbability, firstKey + key).holdsToEnd(now);
    });
}

// --- Prices

SummonPrices::SummonPrices(const SettingData& settings, const AppPackData& activePack,
                           int playerLevel)
    : _settings(settings),
      _stoneReduction(activePack.summonStones),
      _goldReduction(activePack.summonGold),
      _level(playerLevel)
{
}

int SummonPrices::getRealPrice(int count, int slot) const
{
    const LotGachaData gacha{slot > 0 ? LotGachaData::Collabo : LotGachaData::Stone, slot,
                             count > 1};
    return std::max(0, discounted(_settings, gacha, kStonesPerDraw * count) - _stoneReduction);
}

int SummonPrices::getGoldPrice(int count) const
{
    const int perDraw =
        std::min(kGoldPerLevel * (_level + 1), defineLimit("GACHA_GAME_MONEY_PAY_MAX"));
    const LotGachaData gacha{LotGachaData::Gold, 0, count > 1};
    return std::max(0, discounted(_settings, gacha, perDraw * count) - _goldReduction);
}

int SummonPrices::priceOf(const LotGachaData& gacha) const
{
    const int count = gacha.isTenPull ? kTenPullDraws : 1;
    return gacha.summon == LotGachaData::Gold ? getGoldPrice(count)
                                              : getRealPrice(count, gacha.slot);
}

Tickets findTickets(const ItemMaster& items, const UserItem& held, const LotGachaData& gacha)
{
    if (gacha.summon == LotGachaData::Gold) return {};
    Tickets tickets;
    bool hasOwn = false;
    for (const unsigned id : items.getItemSelectIDVector(
             _ItemData::SpecialItem, 0, {define("ITEM_EFFECT_TYPE_GACHA_TICKET")})) {
        const _ItemData& ticket = items.find(id);
        const bool isOwn = gacha.summon == LotGachaData::Collabo
                               ? contains(ticket.collaborations, gacha.slot)
                               : contains(ticket.summons, gacha.single().kind());
        const int count = held.getItemNum(id);
        if (count <= 0 || !(isOwn || contains(ticket.summons, kAnySummon))) continue;
        tickets.count += count;
        if (isOwn || !hasOwn) tickets.itemId = id;
        hasOwn = hasOwn || isOwn;
    }
    return tickets;
}

Payment choosePayment(const LotGachaData& gacha, const SummonPrices& prices, const Tickets& tickets,
                      const _UserBaseData& me)
{
    if (gacha.summon == LotGachaData::Gold) {
        if (!gacha.isTenPull && me.freeGoldSummons != 0) return {.isFree = true};
        return {.gold = prices.priceOf(gacha)};
    }
    if (!gacha.isTenPull && tickets.itemId != 0) return {.ticketId = tickets.itemId};
    return {.stones = prices.priceOf(gacha)};
}

bool canPay(const _UserBaseData& me, const Payment& payment)
{
    return payment.stones <= me.stones() && payment.gold <= me.gold;
}

void settle(_UserBaseData& me, const Payment& payment)
{
    if (payment.isFree) me.freeGoldSummons = 0;
    addStoneNum(me, -payment.stones);
    addGold(me, -payment.gold);
}

// --- The reply

bool isWholeDraw(const Reply& reply)
{
    const int count = reply.number(kCountField);
    return count > 0 &&
           reply.size() > kFirstRecordField + static_cast<std::size_t>(count) + kDiscountsOffset;
}

DrawReply readDrawReply(const Reply& reply)
{
    const std::size_t end = kFirstRecordField + reply.count(kCountField);
    const Row uniqueIds = reply.list(end + kUniqueIdsOffset, "@");
    DrawReply draw;
    for (std::size_t field = kFirstRecordField; field < end; ++field) {
        const Row record = reply.list(field, "@");
        if (record.id(0) == 0) continue;
        draw.results.push_back({.monsterId = record.id(0),
                                .skillId = record.id(1),
                                .uniqueId = uniqueIds.id(field - kFirstRecordField),
                                .specialFlag = reply.number(kSpecialField) != 0,
                                .mutationFlag = record.flag(2)});
    }

    const Row flags = reply.list(end + kDiscountsOffset, "@");
    if (flags.size() == 0) return draw;
    draw.discounts = {{{LotGachaData::Gold, 0, true}, flags.flag(0)},
                      {{LotGachaData::Stone, 0, true}, flags.flag(1)}};
    for (const Row& pair : flags.rows(2, "_", ":")) {
        draw.discounts.push_back({{LotGachaData::Collabo, pair.number(0), true}, pair.flag(1)});
    }
    return draw;
}
