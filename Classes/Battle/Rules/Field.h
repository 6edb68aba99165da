#pragma once

#include "Classes/Battle/Rules/AbnormalData.h"
#include "Classes/Battle/Rules/Condition.h"
#include "Classes/Battle/Rules/Events.h"
#include "Classes/Battle/Rules/Lineup.h"
#include "Classes/Battle/Rules/Status.h"

namespace battle {

// PartyFallen: the fighting party is down, and the other one stands.
enum class Outcome { GoesOn, Won, Lost, PartyFallen };

// Everything that the rules of a battle read and change. The rules are functions of a Field, with a
// header for each subject.
struct Field
{
    using Buttons = std::array<_buttonState, kMembers>;

    Field(Lineup lineup, Draw draw);

    const Lineup lineup;
    const Draw draw;
    Events events;  // since the last Fight::step()

    BattleCondition condition;
    // By party
    std::array<_PartyStatus, 2> partyStatus;
    std::array<_abnormalData, 2> partyAilments;
    std::array<Buttons, 2> buttonStates;

    Stage stage;
    _enemyStatus enemyStatus;
    EnemyCounters counters;
    unsigned previousAction = 0;  // the id of the enemy's last action
    bool skipNextCount = false;   // the first hit after an action doesn't raise the hit count

    // A side hits when its accumulator passes the damage interval.
    float enemyAccumulator = 0;
    float partyAccumulator = 0;
    // Factors of the damage that the party takes.
    float enemyTypeFactor = 1;
    float proportionalFactor = 1;
    bool invincible = false;

    bool battleLayerActive = false;  // the members' buttons work
    int beanSteps = 0;     // not 0: the hero throws his bean, for so many more steps at most
    int specialScore = 0;  // of the last timing game
    Members attacking;     // members whose attack has done no damage yet
    Members hasHit;        // attacking members whose motion has reached its hit frame
    Members throwing;      // members whose drink is in the air

    bool changeLocked = false;  // after a change of party
    int changeLockSteps = 0;
    int recoverySteps = 0;  // since the waiting party's last heal

    // --- The party that fights, and the one that waits

    int currentParty() const { return condition.currentParty; }
    bool hasTwoParties() const { return lineup.parties.size() > 1; }
    const PartyLineup& getNowParty() const { return lineup.parties[currentParty()]; }
    const SkillSums& skills() const { return getNowParty().skills; }
    const Member& member(int number) const { return getNowParty().members[number]; }
    const TouchAction& getNowPartyTouchAction(int number) const { return member(number).action; }
    _partyConditionData& currentCondition() { return condition.partyCondition[currentParty()]; }
    const _partyConditionData& currentCondition() const
    {
        return condition.partyCondition[currentParty()];
    }
    _partyConditionData& otherCondition() { return condition.partyCondition[1 - currentParty()]; }
    const _partyConditionData& otherCondition() const
    {
        return condition.partyCondition[1 - currentParty()];
    }
    _PartyStatus& currentStatus() { return partyStatus[currentParty()]; }
    const _PartyStatus& currentStatus() const { return partyStatus[currentParty()]; }
    _abnormalData& currentAilments() { return partyAilments[currentParty()]; }
    const _abnormalData& currentAilments() const { return partyAilments[currentParty()]; }
    Buttons& currentButtons() { return buttonStates[currentParty()]; }
    const Buttons& currentButtons() const { return buttonStates[currentParty()]; }

    // The numbers of the members of a tribe, the guest included.
    std::vector<int> tribeCntTarget(int tribe) const;
    int tribeCnt(int tribe) const { return static_cast<int>(tribeCntTarget(tribe).size()); }
    bool holds(Circumstance circumstance) const;
    float hpShare() const;
    float gaugeShare() const;

    // --- Changes that stay between 0 and the maximum

    void setHp(Side side, double hp);
    void addHp(Side side, double amount);
    void addGauge(float amount);

    Outcome victoryDecision() const;
    // Draws once, and returns true with that chance.
    bool isLucky(float percent) const { return static_cast<float>(draw(0, 99)) < percent; }

    void tell(Event event) { events.push_back(std::move(event)); }
    void play(Noise noise) { tell(event::Play{noise}); }
    void viewDamageNum(const event::Number& number);
};

void addHp(_partyConditionData& party, double amount);

}  // namespace battle
