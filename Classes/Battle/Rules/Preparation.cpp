#include "Classes/Battle/Rules/Preparation.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "Classes/Battle/Rules/SkillEffects.h"

namespace battle {
namespace {

constexpr float kStageBonus = 1.5f;

float orOne(float value)
{
    return value == 0 ? 1 : value;
}

bool likesField(const Lineup& lineup, const _SkillData& skill)
{
    return skill.effect == SkillEffect::Landscape && skill.subKind() == lineup.landscape;
}

// The gauge's gain from the skills that match the landscape. Skills of either party help both.
struct FieldBonus
{
    float gaugeMaxBonus = 0;
    float gaugeGrowthFactor = 1;
};

FieldBonus fieldBonusOf(const Lineup& lineup)
{
    FieldBonus bonus;
    for (const PartyLineup& party : lineup.parties) {
        for (const Member& member : party.members) {
            if (!likesField(lineup, member.skill)) continue;
            bonus.gaugeMaxBonus += member.skill.values[2];
            if (member.skill.values[3] > 0.01f) bonus.gaugeGrowthFactor *= member.skill.values[3];
        }
    }
    return bonus;
}

void reflectCircumstanceSkill(_PartyStatus& status, int number, const _SkillData& skill)
{
    const int circumstance = skill.subKind() - 1;
    if (circumstance < 0 || circumstance >= kCircumstances) return;

    status.members[number].byCircumstance[circumstance] = skill.values[0];
    _PartyStatus::PartyFactors& party = status.byCircumstance[circumstance];
    if (skill.values[1] > 0) party.damageTaken *= skill.values[1];
    party.addedGaugeMax += toInt(skill.values[2]);
    if (skill.values[3] > 0) party.gaugeGrowth *= skill.values[3];
}

void reflectMember(_PartyStatus& status, const Lineup& lineup, const PartyLineup& party, int number)
{
    const Member& member = party.members[number];
    const _SkillData& skill = member.skill;
    _PartyStatus::MemberFactors& factors = status.members[number];

    if (skill.effect == SkillEffect::Power && skill.subKind() == SkillEffect::kOwnPower) {
        factors.power *= orOne(skill.values[0]);
    }
    if (skill.effect == SkillEffect::Power && skill.subKind() == SkillEffect::kHerosPower) {
        status.members[kHero].power *= orOne(skill.values[0]);
        status.specialFactor *= orOne(skill.values[2]);
    }
    const SkillSums& sums = party.skills;
    if (member.tribe > 0 && member.tribe < std::ssize(sums.tribePower)) {
        factors.power *= sums.tribePower[member.tribe];
    }
    factors.power *= sums.power;
    if (likesField(lineup, skill)) factors.attack *= skill.values[0];
    if (skill.effect == SkillEffect::Circumstance) reflectCircumstanceSkill(status, number, skill);
}

// Each new monster group on a stage resets the members' slayer factors, while enemyTypeFactor keeps
// multiplying. That is intended.
void reflectSlayers(Field& field, int group)
{
    for (int number = kFirstMonster; number < kMembers; ++number) {
        const _SkillData& skill = field.member(number).skill;
        const bool slays = skill.effect == SkillEffect::Slayer && skill.subKind() == group;
        field.currentStatus().members[number].slayer = slays ? skill.values[0] : 1;
        if (slays) field.enemyTypeFactor *= skill.values[1];
    }
}

}  // namespace

void battleFeeldSkillReflection(Field& field)
{
    const FieldBonus bonus = fieldBonusOf(field.lineup);
    for (std::size_t index = 0; index < field.lineup.parties.size(); ++index) {
        const PartyLineup& party = field.lineup.parties[index];
        _PartyStatus& status = field.partyStatus[index];
        status.members[kHero].power = party.skills.power;
        status.specialFactor = party.skills.special;
        status.gaugeGrowth = party.skills.gaugeGrowth * bonus.gaugeGrowthFactor;
        for (int number = kFirstMonster; number < kMembers; ++number) {
            if (party.members[number].present) reflectMember(status, field.lineup, party, number);
        }
    }
}

void battleDataInit(Field& field)
{
    const Lineup& lineup = field.lineup;
    field.condition.technicalStage = field.hasTwoParties();
    for (std::size_t index = 0; index < lineup.parties.size(); ++index) {
        const double hp =
            static_cast<double>(lineup.parties[index].totalDefence) * kHitPointsPerDefence;
        _partyConditionData& life = field.condition.partyCondition[index];
        life.hp = life.hpMax = toInt(lineup.hitPointBonus ? std::ceil(hp * kStageBonus) : hp);
    }
}

void partyStatusInit(Field& field)
{
    const Lineup& lineup = field.lineup;
    const int fieldGaugeMax = toInt(fieldBonusOf(lineup).gaugeMaxBonus);
    for (std::size_t index = 0; index < lineup.parties.size(); ++index) {
        const PartyLineup& party = lineup.parties[index];
        const int ownGauge = std::max(0, toInt(1.0 * lineup.hero.gaugeMax +
                                               toInt(party.skills.addedGaugeMax) + fieldGaugeMax));
        _partyConditionData& life = field.condition.partyCondition[index];
        life.gaugeMax = life.gaugeMaxBase =
            std::max(0, toInt(1.0 * ownGauge + party.equipmentGaugeMax));
        // Even a gauge that starts full leaves out the equipment's points: intended.
        life.gauge = party.skills.startsWithFullGauge ? static_cast<float>(ownGauge) : 0;
        life.gaugeRate = party.gaugeRate;
    }
}

void prepareEnemy(Field& field, const Stage& stage, bool keepHp)
{
    field.stage = stage;
    field.enemyTypeFactor = 1;
    field.enemyAccumulator = field.partyAccumulator = 0;

    std::set<int> groups;
    double hp = 0;
    for (const Enemy& enemy : stage.enemies) {
        if (groups.insert(enemy.group).second) reflectSlayers(field, enemy.group);
        hp += static_cast<double>(enemy.defence) * kHitPointsPerDefence;
    }
    if (!keepHp) field.condition.enemyHp = field.condition.enemyHpMax = toInt(hp);
}

int fieldOfBackground(unsigned background)
{
    static const std::vector<std::set<unsigned>> kFields{{1, 2, 6},
                                                         {11, 12, 16},
                                                         {21, 22, 26},
                                                         {101, 102, 106},
                                                         {111, 112, 116},
                                                         {121, 122, 126},
                                                         {131, 132, 136},
                                                         {141},
                                                         {151},
                                                         {161},
                                                         {171}};
    const auto field =
        std::ranges::find_if(kFields, [=](const auto& ids) { return ids.contains(background); });
    return field == kFields.end() ? 0 : static_cast<int>(field - kFields.begin()) + 1;
}

}  // namespace battle
