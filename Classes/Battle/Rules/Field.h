#pragma once

#include "Classes/Battle/Rules/AbnormalData.h"
#include "Classes/Battle/Rules/Condition.h"
#include "Classes/Battle/Rules/Events.h"
#include "Classes/Battle/Rules/Lineup.h"
#include "Classes/Battle/Rules/Status.h"

namespace battle {

enum class Outcome { GoesOn, Won, Lost, PartyFallen /* and the other one stands */ };

// Everything that the rules of a battle read and change. The rules themselves are functions of it,
// a header for each subject.
struct Field
{
    struct Party
    {
        _PartyStatus status;
        _abnormalData ailments;
        std::array<_buttonState, kMembers> buttons;
    };

    Field(Lineup lineup, Draw draw);

    const Lineup lineup;
    const Draw draw;
    Events events;  // since they were last taken

    BattleCondition condition;
    std::array<Party, 2> parties;
    Stage stage;
    _enemyStatus enemy;
    EnemyCounters counters;
    unsigned previousAction = 0;
    bool skipNextCount = false;

    // A side hits when its accumulator passes the damage interval.
    float enemyAccumulator = 0;
    float partyAccumulator = 0;
    // Factors of the damage that the party takes.
    float enemyTypeFactor = 1;
    float proportionalFactor = 1;
    bool invincible = false;

    bool battleLayerActive = false;
    int beanSteps = 0;  // not 0: the hero throws his bean, for so many more steps at most
    int specialScore = 0;
    Members attacking;  // their attack has not been landed yet
    Members hasHit;     // of those: the motion has reached its hit frame
    Members throwing;

    bool changeLocked = false;
    int changeLockSteps = 0;
    int recoverySteps = 0;

    // --- The party that fights, and the one that waits

    int current() const { return condition.currentParty; }
    bool hasTwoParties() const { return lineup.parties.size() > 1; }
    const PartyLineup& partyLineup() const { return lineup.parties[current()]; }
    const SkillSums& skills() const { return partyLineup().skills; }
    const Member& member(int number) const { return partyLineup().members[number]; }
    _partyConditionData& life() { return condition.partyCondition[current()]; }
    const _partyConditionData& life() const { return condition.partyCondition[current()]; }
    _partyConditionData& otherLife() { return condition.partyCondition[1 - current()]; }
    const _partyConditionData& otherLife() const { return condition.partyCondition[1 - current()]; }
    _PartyStatus& status() { return parties[current()].status; }
    const _PartyStatus& status() const { return parties[current()].status; }
    _abnormalData& ailments() { return parties[current()].ailments; }
    const _abnormalData& ailments() const { return parties[current()].ailments; }
    _buttonState& button(int number) { return parties[current()].buttons[number]; }
    const _buttonState& button(int number) const { return parties[current()].buttons[number]; }

    // The monsters of a tribe, the guest included.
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

    void tell(Event event) { events.push_back(std::move(event)); }
    void play(Noise noise) { tell(event::Play{noise}); }
    void viewDamageNum(const event::Number& number);
};

void addHp(_partyConditionData& party, double amount);

}  // namespace battle
