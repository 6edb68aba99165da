#include "GameLibs/UserData/Rules/AreaRules.h"

#include <algorithm>
#include <cmath>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/Rewards.h"
#include "GameLibs/UserData/UserData.h"

namespace {

// The index of the step that follows `clears` runs. A series that is over stays with its last one.
unsigned stepAfter(const EventAdventureData& series, unsigned length, unsigned clears)
{
    return series.seriesMode == EventAdventureData::BeginsAnew ? clears % length
                                                               : std::min(clears, length - 1);
}

}  // namespace

int calculateUseActpt(int campaign, int packRate, int cost)
{
    // A rate up to 100 is a discount in percent; a higher rate is the new cost in percent, and a
    // negative one a surcharge.
    const std::int64_t rate = campaign < 0 ? 100LL - campaign : campaign;
    const int part = static_cast<int>(std::floor(static_cast<float>(rate * cost) / 100));
    cost = rate > 100 ? part : cost - part;
    if (packRate == 0) return cost;
    return static_cast<int>(std::floor(cost * (packRate / 1000.0)));
}

// --- Member restrictions

bool hasMemberRestrict(const _AreaData& area)
{
    return area.restrictionKind != 0 && area.restriction != 0;
}

bool breaksMemberRestrict(const _AreaData& area, const _CharacterData& monster, int level)
{
    const int kind = area.restrictionKind;
    if (kind == define("MEMBER_RESTRICT_TYPE_CHARA_TYPE"))
        return monster.tribe() != area.restriction;
    if (kind == define("MEMBER_RESTRICT_TYPE_RARITY")) return monster.rarity != area.restriction;
    return kind == define("MEMBER_RESTRICT_TYPE_LEVEL") && level < area.restriction;
}

std::vector<RestrictData> checkMemberRestrict(const UserData& user, const _AreaData& area,
                                              bool withSubParty)
{
    std::vector<RestrictData> refused;
    if (!hasMemberRestrict(area)) return refused;
    const auto check = [&](const _UserMonsterData& member, bool isTooMany) {
        const _CharacterData& monster = user.master.monsters.find(member.monsterId);
        if (isTooMany || breaksMemberRestrict(area, monster, member.level))
            refused.push_back({member.monsterId, member.styleId});
    };

    const bool limitsCount = area.restrictionKind == define("MEMBER_RESTRICT_TYPE_MEMBER_NUM");
    int count = 0;
    for (std::size_t slot = 0; slot < _PartyData::kPlaces; ++slot) {
        for (const bool second : {false, true}) {
            const unsigned uniqueId = memberIn(user.parties.data().row(second)[slot]);
            if (uniqueId == 0 || (second && !withSubParty)) continue;
            ++count;
            check(user.monsters.find(uniqueId), limitsCount && count > area.restriction);
        }
    }
    const _GuestUserData& guest = user.adventure.adventureData.guestData;
    if (guest.ownId != 0) check(guest.leader, false);
    return refused;
}

// --- Series

std::optional<SeriesStage> findSeriesStage(const EventAdventureData& series, unsigned group,
                                           unsigned clears)
{
    const EventSeriesStageData& stages = valueAt(series.seriesStages, group);
    const bool isRepeated = clears >= stages.stageCount;
    const bool canRepeat = series.seriesMode == EventAdventureData::LastStageStays ||
                           series.seriesMode == EventAdventureData::BeginsAnew;
    if (stages.stageCount == 0 || (isRepeated && !canRepeat)) return std::nullopt;
    const unsigned index = stepAfter(series, stages.stageCount, clears);
    if (index >= stages.dungeonIds.size()) return std::nullopt;
    return SeriesStage{.dungeonId = stages.dungeonIds[index],
                       .number = index + 1,
                       .length = stages.stageCount,
                       .isRepeated = isRepeated};
}

unsigned findSeriesTalk(const EventAdventureData& series, unsigned group, unsigned clears)
{
    const EventSeriesStageData& stages = valueAt(series.seriesStages, group);
    if (clears == 0 || stages.stageCount == 0) return 0;
    const unsigned step = stepAfter(series, stages.stageCount, clears - 1);
    return step < stages.talks.size() ? stages.talks[step] : 0;
}

// --- Opening

std::optional<OpenCost> findOpenCost(const UserData& user, const Goods& cost)
{
    if (isRewardKind(cost.kind, "GAME_MONEY")) return OpenCost{user.me.gold, cost.id};
    if (isRewardKind(cost.kind, "REAL_MONEY")) return OpenCost{user.me.stones(), cost.id};
    if (isRewardKind(cost.kind, "ITEM"))
        return OpenCost{user.items.getItemNum(static_cast<unsigned>(cost.id)), cost.count};
    return std::nullopt;
}

bool canPayOpenCost(const UserData& user, const _AreaData& area)
{
    return std::ranges::none_of(area.openCost, [&user](const Goods& goods) {
        const auto cost = findOpenCost(user, goods);
        return cost && cost->isShort();
    });
}

std::optional<std::time_t> openedUntil(const UserData& user, const _AreaData& area)
{
    if (area.openType != define("AREA_OPEN_TYPE_TIME_RELEASE")) return std::nullopt;
    return user.items.effects.isActiveEffect(define("ITEM_EFFECT_TYPE_AREA_OPEN"), area.id);
}

bool canEnterArea(const UserData& user, const _AreaData& area, std::time_t now)
{
    if (!user.adventure.hasEntriesLeft(area.id)) return false;
    if (area.openType == define("AREA_OPEN_TYPE_EACH_TIME")) return canPayOpenCost(user, area);
    if (area.openType == define("AREA_OPEN_TYPE_TIME_RELEASE"))
        return openedUntil(user, area).value_or(0) > now;
    return true;
}

// --- Type bonus

const TypePowerUp* findTypeBonus(const std::vector<TypePowerUp>& bonuses, unsigned areaId,
                                 std::time_t now)
{
    const auto bonus = std::ranges::find_if(bonuses, [&](const TypePowerUp& each) {
        return each.area == static_cast<int>(areaId) && each.window.holds(now);
    });
    return bonus == bonuses.end() ? nullptr : &*bonus;
}
