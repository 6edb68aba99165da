#include "GameLibs/UserData/Rules/PartySkills.h"

#include <algorithm>

#include "GameLibs/UserData/UserData.h"

PartySkills::PartySkills(const UserData& user, const _PartyData::Row& row,
                         const _UserMonsterData& guest)
{
    const auto add = [&](const _UserMonsterData& monster) {
        if (monster.skillId != 0) _skills.push_back(&user.master.skills.find(monster.skillId));
    };
    for (const unsigned slot : row) {
        add(user.monsters.find(memberIn(slot)));
    }
    add(guest);
}

std::array<float, 4> PartySkills::getSkillProsessVariation(Combination how, int effect, int subKind,
                                                           int times) const
{
    std::array<float, 4> values;
    values.fill(how == Product ? 1.0f : 0.0f);
    for (const _SkillData* const skill : _skills) {
        if (skill->effect != effect) continue;
        if (subKind != 0 && std::ranges::count(skill->subKinds, subKind) == 0) continue;
        for (std::size_t i = 0; i < values.size(); ++i) {
            const float value = static_cast<float>(times) * skill->values[i];
            if (value == 0) continue;  // a value of 0 means no effect
            values[i] = how == Product ? values[i] * value : values[i] + value;
        }
    }
    return values;
}

int PartySkills::checkSkillProsess(int effect, int subKind) const
{
    return static_cast<int>(std::ranges::count_if(_skills, [&](const _SkillData* skill) {
        return skill->effect == effect && (subKind == 0 || skill->subKind() == subKind);
    }));
}
