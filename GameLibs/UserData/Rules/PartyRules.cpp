#include "GameLibs/UserData/Rules/PartyRules.h"

#include <algorithm>

#include "GameLibs/Core/ToInt.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/PartySkills.h"
#include "GameLibs/UserData/Rules/Power.h"
#include "GameLibs/UserData/UserData.h"

namespace {

// Effects of special skills, and a sub-kind of the first.
constexpr int kGaugeEffect = 3;
constexpr int kFieldEffect = 4;
constexpr int kGaugeSpeedKind = 2;

// These skills raise attack and defence, and with their last two values the gauge and its speed.
constexpr int kGrowthEffects[] = {_SkillData::Itself, _SkillData::Everybody, _SkillData::Guest,
                                  _SkillData::Tribe};

struct GaugeBonus
{
    int size = 0;
    float speed = 1;
};

// Adds the gauge bonus of one monster's weapon and guard. In single precision, while the fight
// multiplies doubles (RunLineup.cpp): the player sees this figure cut after two decimals.
void addEquipment(GaugeBonus& bonus, const ItemMaster& items, const _UserWeaponData& weapon,
                  const _UserWeaponData& guard)
{
    float speed = 1;
    for (const _UserWeaponData* const piece : {&weapon, &guard}) {
        if (piece->itemId == 0) continue;
        const _ItemData& item = items.find(piece->itemId);
        bonus.size = toInt(1.0 * bonus.size + item.gaugeIncrease);
        speed *= static_cast<float>(item.gaugeSpeed);
    }
    if (speed > 0) bonus.speed *= speed;
}

GaugeBonus equipmentBonus(const UserData& user, const _PartyData::Row& row, bool withGuest)
{
    GaugeBonus bonus;
    for (const unsigned slot : row) {
        const _UserMonsterData& monster = user.monsters.find(memberIn(slot));
        addEquipment(bonus, user.master.items, user.weapons.find(monster.weaponId),
                     user.weapons.find(monster.guardId));
    }
    const _GuestUserData& guest = user.adventure.adventureData.guestData;
    if (withGuest && !guest.isSteward())
        addEquipment(bonus, user.master.items, guest.atkWeapon, guest.defWeapon);
    return bonus;
}

GaugeBonus skillBonus(const PartySkills& skills)
{
    GaugeBonus bonus;
    bonus.speed =
        skills.getSkillProsessVariation(PartySkills::Product, kGaugeEffect, kGaugeSpeedKind)[0];
    for (const int effect : kGrowthEffects) {
        // A skill for everybody counts once for each place of the row, also for an empty one.
        const int times = effect == _SkillData::Everybody ? _PartyData::kPlaces : 1;
        const float size = skills.getSkillProsessVariation(PartySkills::Sum, effect, 0, times)[2];
        bonus.size = toInt(static_cast<float>(bonus.size) + size);
        bonus.speed *= skills.getSkillProsessVariation(PartySkills::Product, effect)[3];
    }
    return bonus;
}

float twoDecimals(float value)
{
    return static_cast<float>(toInt(value * 100)) / 100;
}

}  // namespace

std::vector<unsigned> partyMembers(const _PartyData& parties, PartyScope scope)
{
    std::vector<unsigned> members;
    for (const auto* const rows : {&parties.main, &parties.sub}) {
        for (int party = 0; party < _PartyData::kParties; ++party) {
            if (scope == PartyScope::Selected && party != parties.selected) continue;
            for (const unsigned slot : (*rows)[static_cast<std::size_t>(party)]) {
                const unsigned member = memberIn(slot);
                if (member != 0 && std::ranges::count(members, member) == 0)
                    members.push_back(member);
            }
        }
    }
    return members;
}

bool isPartyMember(const _PartyData& parties, PartyScope scope, unsigned uniqueId)
{
    return std::ranges::count(partyMembers(parties, scope), uniqueId) > 0;
}

PartyFigures partyFigures(const UserData& user, bool subRow, bool withGuest,
                          const TypePowerUp* powerUp)
{
    const _PartyData::Row& row = user.parties.data().row(subRow);
    const PartySkills skills(user, row);
    const GaugeBonus bySkills = skillBonus(skills);
    const GaugeBonus byEquipment = equipmentBonus(user, row, withGuest);
    const PartyPowerQuery power{.guest = withGuest, .powerUp = powerUp};
    const float baseSpeed = static_cast<float>(user.extensionValue(ExtensionKind::Gauge)) / 100;
    return {
        .averageLevel = user.parties.getAverageLv(subRow),
        .attack = getTotalAtk(user, row, power),
        .defence = getTotalDef(user, row, power),
        .gauge =
            toInt(1.0 * user.levels.heroGauge(user.me.level) + byEquipment.size + bySkills.size),
        .gaugeSpeed = twoDecimals(baseSpeed * bySkills.speed * byEquipment.speed),
        .fieldSkill =
            twoDecimals(skills.getSkillProsessVariation(PartySkills::Product, kFieldEffect)[1]),
    };
}
