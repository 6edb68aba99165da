#include "Classes/Battle/Rules/Field.h"

#include <algorithm>
#include <utility>

namespace battle {
namespace {

int bounded(double hp, int max)
{
    return std::max(0, std::min(toInt(hp), max));
}

float shareOf(float part, float whole)
{
    return whole > 0 ? part / whole : 0;
}

}  // namespace

Field::Field(Lineup lineup, Draw draw) : lineup(std::move(lineup)), draw(std::move(draw))
{
}

std::vector<int> Field::tribeCntTarget(int tribe) const
{
    std::vector<int> targets;
    for (int number = kFirstMonster; number < kMembers; ++number) {
        if (member(number).present && member(number).tribe == tribe) targets.push_back(number);
    }
    return targets;
}

bool Field::holds(Circumstance circumstance) const
{
    const bool ofHp = circumstance == kLowHp || circumstance == kHighHp;
    const float now = ofHp ? static_cast<float>(currentCondition().hp) : currentCondition().gauge;
    const float max = ofHp ? static_cast<float>(currentCondition().hpMax)
                           : static_cast<float>(currentCondition().gaugeMax);
    const bool low = circumstance == kLowHp || circumstance == kLowGauge;
    return low ? now < max * 0.25f : now > max * 0.75f;
}

float Field::hpShare() const
{
    return shareOf(static_cast<float>(currentCondition().hp),
                   static_cast<float>(currentCondition().hpMax));
}

float Field::gaugeShare() const
{
    return shareOf(currentCondition().gauge, static_cast<float>(currentCondition().gaugeMax));
}

void Field::setHp(Side side, double hp)
{
    if (side == Side::Party) {
        currentCondition().hp = bounded(hp, currentCondition().hpMax);
    } else {
        condition.enemyHp = bounded(hp, condition.enemyHpMax);
    }
}

void Field::addHp(Side side, double amount)
{
    setHp(side, (side == Side::Party ? currentCondition().hp : condition.enemyHp) + amount);
}

void addHp(_partyConditionData& party, double amount)
{
    party.hp = bounded(party.hp + amount, party.hpMax);
}

void Field::addGauge(float amount)
{
    currentCondition().gauge = std::clamp(currentCondition().gauge + amount, 0.0f,
                                          static_cast<float>(currentCondition().gaugeMax));
}

Outcome Field::victoryDecision() const
{
    if (currentCondition().hp <= 0)
        return otherCondition().hp > 0 ? Outcome::PartyFallen : Outcome::Lost;
    return condition.enemyHp <= 0 ? Outcome::Won : Outcome::GoesOn;
}

void Field::viewDamageNum(const event::Number& number)
{
    if (lineup.showsNumbers) tell(number);
}

}  // namespace battle
