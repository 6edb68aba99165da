#pragma once

// The effects of special skills that count in a battle only. _SkillData::Effect has the others.
namespace battle::SkillEffect {

enum : int {
    Power = 4,          // of tapped attacks, drinks and the hero's special
    EasierTiming = 5,   // in the hero's timing game
    Circumstance = 11,  // while hit points or gauge are low or high
    Landscape = 13,
    Slayer = 16,        // against a group of monsters
    Proportional = 17,  // 1: to the hit points, 2: to the gauge
    Revival = 18,
    Healing = 19,  // 1: after a stage, 2: with each full charge
    Luck = 20,     // 1: dodging, 2: critical hits
    Games = 21,    // 1: dodging a boss, 2: winning a rush, 3: its damage
    Tempo = 22,    // 1: the party's, 2: the enemy's
    Start = 23,
    Speed = 24,       // 1: cool times, 2: charging
    Resistance = 26,  // sub-kind: the ailment's number + 1
};

// Sub-kinds of Power. Tribe t has kHerosPower + t.
inline constexpr int kOwnPower = 1;
inline constexpr int kHerosPower = 2;
inline constexpr int kEverybodysPower = 10;

inline constexpr int kFullGauge = 8;     // sub-kind of Start
inline constexpr int kAllAilments = -1;  // sub-kind of Resistance

}  // namespace battle::SkillEffect
