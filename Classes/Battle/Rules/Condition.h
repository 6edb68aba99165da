#pragma once

#include <array>
#include <cstdint>
#include <type_traits>

namespace battle {

// One party's hit points, and the gauge from which its buttons are paid.
struct _partyConditionData
{
    std::int32_t hp = 0;
    std::int32_t hpMax = 0;
    float gauge = 0;
    std::uint32_t gaugeMax = 0;  // the base, plus the skills' addition at the present hit points
    std::uint32_t gaugeMaxBase = 0;
    float gaugeRate = 0;  // factor of the gauge's growth
};

// The hit points and gauges of a run. The device keeps this record byte for byte, so that a killed
// game can resume.
struct BattleCondition
{
    std::array<_partyConditionData, 2> partyCondition{};
    std::int32_t enemyHp = 0;  // of all the stage's enemies together
    std::int32_t enemyHpMax = 0;
    std::uint8_t gaveUp = 0;
    std::array<std::uint8_t, 3> reserved1{};
    std::int32_t memberChangeCount = 0;
    std::uint8_t currentParty = 0;
    std::uint8_t technicalStage = 0;  // not 0: two parties take turns
    std::array<std::uint8_t, 2> reserved2{};
};
static_assert(sizeof(BattleCondition) == 68 && std::is_trivially_copyable_v<BattleCondition>);

// The enemy's position in its cycles of actions. Kept while the revival popup is open.
struct EnemyCounters
{
    std::int32_t hitCount = 0;
    std::int32_t lastActionCount = -1;  // the hit count at which the enemy last acted
};

}  // namespace battle
