#pragma once

#include <array>
#include <vector>

#include "Classes/Battle/Rules/Basics.h"
#include "Classes/MasterData/ActionData.h"
#include "Classes/MasterData/SkillData.h"
#include "Classes/MasterData/UrSkillData.h"

namespace battle {

// The effect and the price of a tap and of a long press on a member's button.
struct TouchAction
{
    bool drinks = false;  // a tap throws a drink; otherwise it attacks
    int tapCost = 0;      // gauge points; 0: the button can't be tapped
    double commandFactor = 1;
    int coolSteps = 0;
    bool canBeHeld = false;
    int chargeCost = 0;  // gauge points
    int chargeSeconds = 0;
};

struct Member
{
    bool present = false;
    unsigned monsterId = 0;
    int tribe = 0;
    int attack = 0;
    int defence = 0;
    _SkillData skill;
    TouchAction action;
    _UrSkillData ultimate;  // id 0: none. The hero's is his avatar's, and precedes his special.
};

// The skills of a party and its guest, combined.
struct SkillSums
{
    // Factors of tapped attacks. Tribes count from 1.
    std::array<float, 7> tribePower{1, 1, 1, 1, 1, 1, 1};
    float power = 1;
    float special = 1;     // of the hero's special
    float healFactor = 1;  // of drinks and the healing bean

    float addedGaugeMax = 0;
    float gaugeGrowth = 1;
    bool startsWithFullGauge = false;

    float partyTempo = 1;
    float enemyTempo = 1;
    float coolFactor = 1;
    float chargeTime = 1;   // factor of the time that a charge takes
    float rushPower = 1;    // factor of a won rush's damage
    float reviveRatio = 1;  // of the hit points, after a revival by skill

    // In percent
    float dodgeRate = 0;
    float criticalRate = 0;
    float bossDodgeChance = 0;
    float rushChance = 0;
    float reviveChance = 0;
    float victoryHeal = 0;  // of the hit points, after each stage
    float chargeHeal = 0;   // of the hit points, healed with each full charge
};

struct PartyLineup
{
    std::array<Member, kMembers> members;
    SkillSums skills;
    int totalDefence = 0;  // with the guest
    int equipmentGaugeMax = 0;
    float gaugeRate = 1;  // by equipment and area
};

struct Enemy
{
    unsigned monsterId = 0;
    int group = 0;
    int tribe = 0;
    int attack = 0;
    int defence = 0;
    std::vector<_ActionData> actions;
    std::vector<int> specials;  // types 1 to 7, see BossSpecials.h
};

struct Stage
{
    std::vector<Enemy> enemies;
    BossKind bossKind = BossKind::None;
};

// A run as the rules see it: plain values that never change.
struct Lineup
{
    struct Hero
    {
        int power = 100;  // of the bean, in percent
        bool beanHeals = false;
        float beanFactor = 1;
        bool easierTiming = false;
        int gaugeMax = 0;
        int gaugeSpeed = 100;  // percent
    };
    // Chances in percent.
    struct Resistance
    {
        int poison = 0;
        int slow = 0;
        int blind = 0;
    };
    struct Technical
    {
        float changeLockSeconds = 1;
        float recoverySeconds = 5;
        float recoveryPercent = 0.5f;
        int hitDivisor = 1;  // so many enemy hits are one turn of the actions' cycles
    };

    std::vector<PartyLineup> parties;  // one or two
    std::vector<Stage> stages;
    Hero hero;
    Resistance resistance;
    Technical technical;
    _ActionData chargedBlow;
    int landscape = 0;           // see fieldOfBackground()
    bool hitPointBonus = false;  // the run's stage bonus
    bool gaugeBonus = false;

    int damageInterval = 0;  // steps between two hits of a side, at tempo 1
    int buttonCoolSteps = 0;
    bool showsNumbers = false;
};

}  // namespace battle
