#pragma once

#include <algorithm>
#include <array>
#include <utility>
#include <vector>

#include "Classes/Battle/Rules/Timed.h"

namespace battle {

// A factor on the attack or the drinks of some members, or of some enemies by their place.
struct _Status : Timed
{
    std::vector<int> targets;
};

// Adds nothing when there is no target.
inline void addStatus(std::vector<_Status>& list, int seconds, float factor,
                      std::vector<int> targets)
{
    if (targets.empty()) return;
    list.push_back({{.on = true, .seconds = seconds, .value = factor}, std::move(targets)});
}

// The factor that takes a percentage off; never below 0.
inline float shareAfter(float percentOff)
{
    return std::max(0.0f, static_cast<float>((100 - percentOff) * 0.01));
}

// A factor on all of a party's buttons, or on its gauge.
struct _GageState : Timed
{
    enum Kind { Growth = 1, Cost, CoolTime };
    Kind kind = Growth;
};

// Skills may work only while the hit points or the gauge are below a quarter or above three
// quarters.
enum Circumstance { kLowHp, kHighHp, kLowGauge, kHighGauge, kCircumstances };

// The effects that both sides can have.
struct BattleCommonStatus
{
    Ticking poison;
    std::vector<_Status> attackUps;
    bool burning = false;  // during the other side's presentation of fire
};

struct _enemyStatus : BattleCommonStatus
{
    Timed guard;    // value: the share of the damage that passes
    Timed stopped;  // the enemy starts no action

    // While the enemy charges, its hits do no damage.
    bool charging = false;
    int blowAtCount = 0;  // the hit count at which the charged blow falls
    int blowFactor = 1;   // of the enemy's attack
};

struct _PartyStatus : BattleCommonStatus
{
    struct MemberFactors
    {
        float attack = 1;
        float power = 1;  // of tapped attacks only
        float slayer = 1;
        float proportional = 1;
        std::array<float, kCircumstances> byCircumstance{1, 1, 1, 1};
    };
    struct PartyFactors
    {
        float damageTaken = 1;
        int addedGaugeMax = 0;
        float gaugeGrowth = 1;
    };

    // --- From skills

    std::array<MemberFactors, kMembers> members;
    std::array<PartyFactors, kCircumstances> byCircumstance;
    float specialFactor = 1;
    float gaugeGrowth = 1;

    // --- From ultimate skills and enemy actions

    Timed guard;             // value: the share of the damage that is removed
    int guardedMembers = 0;  // not 0: the guard covers only so many members
    Ticking regeneration;
    Timed slow;  // value: factor of the tempo
    Timed ailmentGuard;
    Timed reflection;  // value: the share of each hit that goes back
    std::vector<_Status> attackDowns;
    std::vector<_Status> drinkFactors;
    std::vector<_GageState> gaugeStates;
};

// One member's button.
struct _buttonState
{
    bool tapReady = false;
    bool chargeReady = false;
    int cool = 0;    // steps until the next press
    int lock = 0;    // steps until the next charge
    int charge = 0;  // steps for which the button has been held
};

}  // namespace battle
