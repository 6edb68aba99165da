#pragma once

#include <bitset>

namespace battle {

enum class Ailment {
    Poison,
    Stone,
    Slow,
    SkillSealed,
    Palsy,
    LongPalsy,
    Fatigue,
    Faintness,
    Despair,
    FatigueArdy,
    Silence,
    Blind,
    Curse,
    Chaos,
    Unused,  // skills name ailments by number, and no action gives this one
    BlownAway,
    TechnicalSealed,
};
inline constexpr int kAilments = 17;

// The lasting effects on the party that fights and on the enemy. The screen compares the marks with
// those of the last frame, and shows an icon for each.
struct StatusMarks
{
    struct OneSide
    {
        bool poisoned = false;
        bool guarded = false;
        bool attackUp = false;
        bool burning = false;  // by the other side's presentation of fire
        bool operator==(const OneSide&) const = default;
    };

    OneSide party;
    OneSide enemy;
    bool invincible = false;  // the party's guard takes all of the damage
    bool regenerating = false;
    bool attackDown = false;
    bool drinkUp = false;
    bool gaugeBonus = false;  // on the gauge's growth, on costs or on cool times
    bool enemyCharging = false;
    std::bitset<kAilments> ailments;  // that at least one member has

    bool has(Ailment ailment) const { return ailments[static_cast<int>(ailment)]; }
    bool operator==(const StatusMarks&) const = default;
};

}  // namespace battle
