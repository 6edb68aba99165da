#pragma once

#include <array>
#include <vector>

#include "Classes/MasterData/SkillData.h"
#include "GameLibs/UserData/Records/PartyData.h"
#include "GameLibs/UserData/Records/UserMonsterData.h"

class UserData;

// The special skills that work together: those of a row's members, and that of the guest. Valid
// until the skill master is reloaded.
class PartySkills
{
public:
    // An empty set of skills.
    PartySkills() = default;
    // With an empty row only the guest's skill counts; with an empty guest only the row's skills.
    PartySkills(const UserData& user, const _PartyData::Row& row,
                const _UserMonsterData& guest = {});

    enum Combination { Product, Sum };
    // Combines the four values of all skills with this effect and sub-kind (0: any) into four
    // products or sums. Each value is multiplied by `times` first.
    std::array<float, 4> getSkillProsessVariation(Combination how, int effect, int subKind = 0,
                                                  int times = 1) const;
    // The number of skills with this effect. Only skills whose first sub-kind is `subKind` count.
    int checkSkillProsess(int effect, int subKind = 0) const;

private:
    std::vector<const _SkillData*> _skills;
};
