#include "Classes/Battle/Rules/Ailments.h"

#include <algorithm>
#include <utility>

#include "Classes/Battle/Rules/SkillEffects.h"

namespace battle {
namespace {

constexpr int kShuffles = 50;

std::vector<int> choose(const Field& field, Targets targets)
{
    if (targets.rule == Targets::Tribe) return field.tribeCntTarget(targets.number);
    if (targets.rule != Targets::Everybody && targets.rule != Targets::ByLot) return {};

    std::vector<int> members{0, 1, 2, 3, 4, 5};
    if (targets.rule == Targets::Everybody) return members;
    for (int i = 0; i < kShuffles; ++i) {
        const int first = field.draw(0, kMembers - 1);
        const int second = field.draw(0, kMembers - 1);
        std::swap(members[first], members[second]);
    }
    members.resize(std::clamp(targets.number, 0, kMembers));
    return members;
}

// The skill's value is the chance of being afflicted: 0 always resists.
bool resists(const Field& field, const _SkillData& skill, Ailment ailment)
{
    if (skill.effect != SkillEffect::Resistance) return false;
    const int subKind = skill.subKind();
    if (subKind != static_cast<int>(ailment) + 1 && subKind != SkillEffect::kAllAilments) {
        return false;
    }
    return skill.values[0] < static_cast<float>(field.draw(1, 100));
}

void cure(Field& field, int party)
{
    field.partyAilments[party].removeAll();
    field.partyStatus[party].poison.end();
}

}  // namespace

void ubNormalGive(Field& field, Ailment ailment, Targets targets, int seconds, float value)
{
    for (const int number : choose(field, targets)) {
        const Member& member = field.member(number);
        if (!member.present || resists(field, member.skill, ailment)) continue;
        field.currentAilments().AbnormalDataGive(number, ailment, seconds, value);
    }
}

void ubNormalReset(Field& field)
{
    cure(field, field.currentParty());
}

void ubNormalResetSub(Field& field)
{
    cure(field, 1 - field.currentParty());
    field.currentAilments().resetHeroGaugeFactor();  // intended: the hero fights in both parties
}

}  // namespace battle
