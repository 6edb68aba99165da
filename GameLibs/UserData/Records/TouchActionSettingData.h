#pragma once

// The actions of one button in a battle, and their costs.
struct TouchActionSettingData
{
    enum Kind { Attack = 1, Drink };

    int commandId = 0;             // granted by a weapon; 0: none
    int actionKind = 0;            // the Kind of a tap
    int actionUsePoint = 0;        // gauge points for a tap
    int urSkillId = 0;             // 0: none
    int chargeActionUsePoint = 0;  // gauge points for charging that skill
    int urSkillCost = 0;           // its seconds of charging, only for the saved run
};
