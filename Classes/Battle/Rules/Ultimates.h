#pragma once

#include "Classes/Battle/Rules/Field.h"

namespace battle {

// Applies the one or two effects of a member's ultimate skill, after the presentation.
void effectEnd(Field& field, int user);

// Whether the skill shortens the cool times. Then the fight goes on sooner.
bool shortensCoolTimes(const _UrSkillData& skill);

}  // namespace battle
