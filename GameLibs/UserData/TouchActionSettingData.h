#pragma once

// What one button does in a battle.
struct TouchActionSettingData
{
    enum Kind { Attack = 1, Drink };

    int commandId = 0;             // granted by a weapon; 0: none
    int actionKind = 0;            // the Kind of a tap
    int actionUsePoint = 0;        // its cost
    int urSkillId = 0;             // 0: none
    int chargeActionUsePoint = 0;  // the cost of charging that skill
    int urSkillValue = 0;
    int urSkillCost = 0;
};
