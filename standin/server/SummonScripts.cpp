#include <algorithm>
#include <map>

#include "standin/server/Belongings.h"
#include "standin/server/Boosts.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

constexpr long kStonesPerSummon = 5;
constexpr long kGoldPerLevel = 75;  // times the player's level + 1

// settings/4
enum TenPull : std::size_t { kTenFrom = 1, kBadgeFrom = 3, kBadges = 5, kElevenFrom = 7 };
enum Discount : std::size_t { kDiscountFrom = 1, kPercentPaid = 3, kDiscountKey };  // settings/8
enum Page : std::size_t { kBanner = 1, kPickups, kPageFrom, kPageUntil };           // summon-pages
// events/summons
enum EventOffer : std::size_t {
    kPriceOfOne = 1,
    kPriceOfTen,
    kOffersTen,
    kOfferFrom,
    kEventMonsters = 6
};

long rule(const Call& call, const std::string& name)
{
    return number(find(call.table("summon-rules"), name), 1);
}

// The summon that a request asks for.
struct Summon
{
    std::string kind;
    std::string slot;  // of a collaboration; "0" for any other summon
    bool isTen;
    bool isForGold;
    Row monsters;  // each "id:weight"

    // The summon's name in the settings.
    std::string key() const { return slot == "0" ? kind : kind + "_" + slot; }
};

Summon findSummon(const Call& call)
{
    const std::string kind = call.field("gacha_id");
    const std::string slot = std::to_string(number(call.field("collabo_index")));
    for (const Row& offer : call.table("summons")) {
        const Row kinds = cut(offer[0], '_');
        if (kind != kinds[0] && kind != text(kinds, 1)) continue;
        if (offer[1] != "0" && offer[1] != slot) continue;
        return {kind, offer[1], kind != kinds[0],
                kinds[0] == call.data.define("GACHA_TYPE_GAME_MONEY"), cut(offer[2], '_')};
    }
    throw Refusal{"PARAM_ERROR", {"no such summon"}};
}

// --- Prices

// The running discounts of ten-pulls, by summon key: the percent of the price that is paid.
std::map<std::string, long> discounts(const Call& call)
{
    std::map<std::string, long> percents;
    for (const Row& row : call.table("settings/8")) {
        if (isWithinDates(row, kDiscountFrom, call.now))
            percents[text(row, kDiscountKey)] = number(row, kPercentPaid);
    }
    return percents;
}

Goods price(const Call& call, const Summon& summon)
{
    const long level = number(call.charaColumn(chara::kLevel));
    const long mostGold = number(call.data.define("GACHA_GAME_MONEY_PAY_MAX"));
    long amount =
        summon.isForGold ? std::min(kGoldPerLevel * (level + 1), mostGold) : kStonesPerSummon;
    if (summon.isTen) {
        const long percent = discounts(call).emplace(summon.key(), 100).first->second;
        amount = amount * 10 * percent / 100;
    }
    amount -= packBoost(call, summon.isForGold ? pack::kGoldOff : pack::kStonesOff);
    return {summon.isForGold ? "GAME_MONEY" : "REAL_MONEY", "0", std::max(amount, 0L)};
}

// A single draw takes a ticket or the free gold summon first.
void pay(Call& call, const Summon& summon)
{
    const std::string ticket = call.field("ticket_id");
    std::string& free = call.dataColumn(userData::kFreeSummons);
    if (!summon.isTen && summon.isForGold && number(free) > 0) {
        free = "0";
    } else if (!summon.isTen && number(ticket) != 0) {
        Belongings(call).pay({{"ITEM", ticket}});
    } else {
        Belongings(call).pay({price(call, summon)});
    }
}

// "gold@stones@slot:1_slot:1": the discounts never run out by use.
std::string discountFlags(const Call& call)
{
    const auto open = discounts(call);
    const auto flag = [&](const char* kind) {
        return open.contains(call.data.define(kind)) ? "1" : "0";
    };
    std::vector<std::string> slots;
    for (const auto& [key, percent] : open) {
        const Row parts = cut(key, '_');
        if (parts.size() > 1) slots.push_back(parts[1] + ":1");
    }
    return join(
        {flag("GACHA_TYPE_GAME_MONEY_10"), flag("GACHA_TYPE_REAL_MONEY_10"), join(slots, "_")},
        "@");
}

// --- Drawing monsters

bool isSuperRare(const Call& call, const Row& monster)
{
    return number(monster, monsterKind::kRarity) >=
           number(call.data.define("MONSTER_RARITY_TYPE_SUPER_RARE"));
}

std::string drawOne(Call& call, const Row& monsters)
{
    std::vector<long> weights;
    for (const std::string& monster : monsters) {
        weights.push_back(number(cut(monster, ':'), 1));
    }
    return cut(monsters[call.pickByWeight(weights)], ':')[0];
}

// A monster that the player has just got.
struct Drawn
{
    std::string id, number, skill;
    bool isMutation;
    bool isSuperRare;
};

// With `promisesSuperRare` the last one is super rare or better, if the summon has any.
std::vector<Drawn> draw(Call& call, const Row& monsters, int count, bool promisesSuperRare = false)
{
    const Table kinds = call.table(monsterKind::kTable);
    Row best = monsters;
    std::erase_if(best, [&](const std::string& monster) {
        return !promisesSuperRare || !isSuperRare(call, find(kinds, cut(monster, ':')[0]));
    });
    std::vector<Drawn> drawn;
    for (int i = 1; i <= count; ++i) {
        Belongings(call).addMonster({drawOne(call, i == count && !best.empty() ? best : monsters)});
        const Row& own = call.player().table("monsters").back();
        const Row kind = find(kinds, own[ownMonster::kKind]);
        drawn.push_back({own[ownMonster::kKind], own[kKey], own[ownMonster::kSkill],
                         number(kind, monsterKind::kTribe) > monsterKind::kDarkTribe,
                         isSuperRare(call, kind)});
    }
    return drawn;
}

std::string joined(const std::vector<Drawn>& drawn, std::string Drawn::* column, const char* joint)
{
    std::vector<std::string> values;
    for (const Drawn& monster : drawn) {
        values.push_back(monster.*column);
    }
    return join(values, joint);
}

// The row of settings/4 for a ten-pull: the first one is for stones, and gold has none.
Row tenPullOffer(const Call& call, const Summon& summon)
{
    const Table offers = call.table("settings/4");
    if (!summon.isTen || summon.isForGold || offers.empty()) return {};
    if (summon.slot == "0") return offers.front();
    // As in the game, what a slot's earlier or next guests offer counts only without present ones.
    const auto isOn = [&](const Row& row) {
        return findPeriod(row, kTenFrom, call.now).has_value();
    };
    Row found;
    for (const Row& offer : offers) {
        if (offer.back() == summon.key() && (isOn(offer) || !isOn(found))) found = offer;
    }
    return found;
}

// The badge "SR確定", of which a row lists several periods.
bool hasBadge(const Call& call, const Row& offer)
{
    const auto period = findPeriod(offer, kBadgeFrom, call.now);
    return period && number(cut(text(offer, kBadges), '_'), *period) != 0;
}

void earnPoints(Call& call, long monsters)
{
    for (const Row& round : call.table(pointRound::kTable)) {
        if (!isWithinDates(round, pointRound::kEarnedFrom, call.now)) continue;
        Row& account = findOrAdd(call.player().table("summon_points"), 0, {round[0], "0", ""});
        increase(account, 1, monsters * number(round, pointRound::kPointsPerMonster));
    }
}

Fields summon(Call& call)
{
    const Summon summon = findSummon(call);
    pay(call, summon);
    const Row offer = tenPullOffer(call, summon);
    const int count = !summon.isTen ? 1 : findPeriod(offer, kElevenFrom, call.now) ? 11 : 10;
    const std::vector<Drawn> drawn = draw(call, summon.monsters, count, hasBadge(call, offer));
    if (!summon.isForGold) {
        earnPoints(call, count);
        // The first super rare monster ends the first of the beginner's campaigns.
        if (std::ranges::any_of(drawn, &Drawn::isSuperRare)) {
            setBit(call.dataColumn(userData::kBeginnerFlags), 0);
        }
    }

    const bool isSpecial =
        !summon.isTen && drawn.front().isSuperRare && call.happens(rule(call, "special"));
    Fields reply{"", std::to_string(count), isSpecial ? "1" : "0"};
    for (const Drawn& monster : drawn) {
        reply.push_back(join({monster.id, monster.skill, monster.isMutation ? "1" : "0"}, "@"));
    }
    // The two zeros are the steps of a step-up summon, which the game never requests.
    reply.insert(reply.end(), {"0", "0", joined(drawn, &Drawn::number, "@"), discountFlags(call)});
    return reply;
}

// --- The catalogue

Fields uiSettings(Call& call)
{
    Row order, banners, timedBanners, pickups, timedPickups;
    for (const Row& page : call.table("summon-pages")) {
        const std::string& key = page[0];
        if (text(page, kPageFrom).empty()) {
            order.push_back(key);
            banners.push_back(key + ":" + text(page, kBanner));
            pickups.push_back(key + ":" + text(page, kPickups));
            continue;
        }
        const std::string period = text(page, kPageFrom) + "$" + text(page, kPageUntil) + "$";
        timedBanners.push_back(key + ";" + period + text(page, kBanner));
        timedPickups.push_back(key + "$$$" + period + text(page, kPickups));
    }
    return {"catalogue:" + std::to_string(rule(call, "catalogue")),
            "order:" + join(order, ";"),
            join(banners, "@"),
            join(timedBanners, "@"),
            join(pickups, "@"),
            join(timedPickups, "@")};
}

Fields tradeDates(Call& call)
{
    Row round = findPresent(call.table(pointRound::kTable), pointRound::kTradedFrom, call.now);
    if (round.empty()) round = {"0"};
    round.resize(pointRound::kPointsPerMonster);  // the id and four dates
    return round;
}

// --- The summon for an event's points

Row eventOffer(const Call& call)
{
    const Row offer =
        findPresent(call.table("events/summons"), kOfferFrom, call.now, call.field("event_id"));
    if (!isWithinDates(offer, kOfferFrom, call.now))
        throw Refusal{"EVENT_DUNGEN_END_ERROR", {"the event is over"}};
    return offer;
}

Fields eventPrices(Call& call)
{
    const Row offer = eventOffer(call);
    return {offer[kPriceOfOne], offer[kPriceOfTen], offer[kOffersTen]};
}

Fields eventSummon(Call& call)
{
    const Row offer = eventOffer(call);
    const bool isTen = call.field("lot_num") == "10";
    const long cost = number(offer, isTen ? kPriceOfTen : kPriceOfOne);
    Row* const ranking = find(call.player().table("rankings"), 0, offer[0]);
    if (isTen && number(offer, kOffersTen) == 0) throw Refusal{"PARAM_ERROR", {"no ten at once"}};
    if (!ranking || number(*ranking, ranking::kHeldPoints) < cost) {
        throw Refusal{"PARAM_ERROR", {"too few points"}};
    }
    increase(*ranking, ranking::kHeldPoints, -cost);

    const std::vector<Drawn> drawn =
        draw(call, cut(text(offer, kEventMonsters), '_'), isTen ? 10 : 1);
    return {joined(drawn, &Drawn::id, ":"), joined(drawn, &Drawn::number, ":"),
            joined(drawn, &Drawn::skill, ":"), drawn.front().isMutation ? "1" : "0",
            text(*ranking, ranking::kHeldPoints)};
}

}  // namespace

Scripts summonScripts()
{
    return {
        {"/event_gacha/event_gacha.php", eventSummon},
        {"/event_gacha/get_event_gacha_data.php", eventPrices},
        {"/gacha/gacha.php", summon},
        {"/gacha/get_tradedata.php", tradeDates},
        {"/gacha/ui_setting.php", uiSettings},
    };
}

}  // namespace standin
