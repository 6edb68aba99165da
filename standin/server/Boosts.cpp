#include "standin/server/Boosts.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "standin/server/Belongings.h"

namespace standin {

namespace {

constexpr long kStageBonusChance = 150;  // thousandths
constexpr double kStageBonusFactor = 1.5;
constexpr long kStageBonusWeight = 10;  // of each kind
// The request's fields with the weights that skills add, in the order of StageBonus.
constexpr const char* kStageBonusSkills[] = {"skill_exp", "skill_gold",     "skill_drop",
                                             "skill_atk", "skill_strength", "skill_gauge"};

// The rows of packs.txt that the player has bought and that haven't run out, by ascending id.
Table activePacks(const Call& call)
{
    const Table packs = call.table(pack::kTable);
    Table active;
    for (const Row& purchase : call.table("player/packs")) {
        const Row pack = find(packs, purchase[0]);
        const std::time_t end =
            readDate(text(purchase, 1)) + number(pack, pack::kDays) * kDaySeconds;
        const bool ends = text(pack, pack::kType) == call.data.define("APPPACK_TYPE_REGIST");
        if (!pack.empty() && !(ends && end < call.now)) active.push_back(pack);
    }
    std::ranges::sort(active, {}, [](const Row& pack) { return number(pack, 0); });
    return active;
}

// Reductions add up; rates multiply, in single precision and rounded in the player's favour.
long combine(std::size_t column, long first, long second)
{
    if (column == pack::kStonesOff || column == pack::kGoldOff) return first + second;
    const float product = static_cast<float>(first) * (static_cast<float>(second) / 1000);
    return std::lround(column == pack::kCostRate ? std::floor(product) : std::ceil(product));
}

double campaignFactor(const Call& call, Campaign campaign, const std::string& area)
{
    return 1 + static_cast<double>(std::max(campaignValue(call, campaign, area), 0L)) / 100;
}

double packFactor(const Call& call, std::size_t column)
{
    const long rate = packBoost(call, column);
    return rate == 0 ? 1 : static_cast<double>(rate) / 1000;
}

double skillFactor(const Call& call, const char* field)
{
    const std::string text = call.field(field);
    double factor = 1;
    std::from_chars(text.data(), text.data() + text.size(), factor);
    return std::max(factor, 1.0);
}

StageBonus drawStageBonus(Call& call)
{
    if (call.below(1000) >= kStageBonusChance + number(call.field("skill_permil")))
        return StageBonus::None;
    std::vector<long> weights;
    for (const char* const skill : kStageBonusSkills) {
        weights.push_back(kStageBonusWeight + std::max(number(call.field(skill)), 0L));
    }
    return static_cast<StageBonus>(1 + call.pickByWeight(weights));
}

// The sum of the event's boosts for the guest and for the monsters of the chosen party.
long eventPoints(Call& call, const Row& dungeon)
{
    const Row event =
        findPresent(call.table(event::kTable), event::kFrom, call.now, dungeon[dungeon::kArea]);
    if (text(event, event::kKind) != call.data.define("EVENT_FLG_RANKING")) return 0;
    const Table boosts = cutRows(text(event, event::kBoosts), '_', ':');
    const bool countsSubRow =
        number(event, event::kSubRowBoosts) > 0 && number(dungeon, dungeon::kHasTwoParties) > 0;

    long sum = number(find(boosts, call.field("guest_monster_id")), 1);
    for (const std::size_t row : {partySlot::kMain, partySlot::kSub}) {
        if (row == partySlot::kSub && !countsSubRow) continue;
        for (const Row* const monster : Belongings(call).party(row)) {
            sum += number(find(boosts, monster->at(ownMonster::kKind)), 1);
        }
    }
    return sum;
}

}  // namespace

long campaignValue(const Call& call, Campaign campaign, const std::string& area)
{
    enum : std::size_t { kFirstGroup = 2, kAreas = 2, kGroupColumns };
    const Table campaigns = call.table("settings/0");
    const auto index = static_cast<std::size_t>(campaign);
    if (index >= campaigns.size()) return 0;
    const Row& row = campaigns[index];
    for (std::size_t group = kFirstGroup; group + kAreas < row.size(); group += kGroupColumns) {
        const Row entry = find(cutRows(row[group + kAreas], '.', ':'), area);
        if (!entry.empty() && findPeriod(row, group, call.now)) return number(entry, 1);
    }
    return 0;
}

long packBoost(const Call& call, std::size_t column)
{
    const std::string rule = call.data.define("USER_APPPACK_PLURAL_TYPE");
    const bool combines = rule == call.data.define("USER_APPPACK_PLURAL_TYPE_CALC");
    Table packs = activePacks(call);
    const bool onlyFirst =
        !combines && rule != call.data.define("USER_APPPACK_PLURAL_TYPE_PRIORITY");
    if (onlyFirst && !packs.empty()) packs.resize(1);
    long boost = 0;
    for (const Row& pack : packs) {
        const long own = number(pack, column);
        boost =
            combines && boost != 0 && own != 0 ? combine(column, boost, own) : std::max(boost, own);
    }
    return boost;
}

RunBoosts drawBoosts(Call& call, const Row& dungeon)
{
    const StageBonus bonus = drawStageBonus(call);
    const auto bonusFactor = [bonus](StageBonus kind) {
        return bonus == kind ? kStageBonusFactor : 1;
    };
    const std::string& area = dungeon[dungeon::kArea];
    return {
        .stageBonus = bonus,
        .experience = campaignFactor(call, Campaign::Experience, area) *
                      packFactor(call, pack::kExperienceRate) * skillFactor(call, "skill_exp_up") *
                      bonusFactor(StageBonus::Experience),
        .gold = campaignFactor(call, Campaign::Gold, area) * packFactor(call, pack::kGoldRate) *
                skillFactor(call, "skill_gold_up") * bonusFactor(StageBonus::Gold),
        .treasure = campaignFactor(call, Campaign::Treasure, area) *
                    packFactor(call, pack::kTreasureRate) * skillFactor(call, "skill_drop_up") *
                    bonusFactor(StageBonus::Treasure),
        .hero = campaignFactor(call, Campaign::Hero, area) * packFactor(call, pack::kHeroRate),
        .rareEnemy = campaignFactor(call, Campaign::RareEnemy, area),
        .eventPoints = eventPoints(call, dungeon),
    };
}

long boosted(long amount, double factor)
{
    return std::lround(static_cast<double>(amount) * factor);
}

}  // namespace standin
