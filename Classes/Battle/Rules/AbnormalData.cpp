#include "Classes/Battle/Rules/AbnormalData.h"

#include <utility>

namespace battle {

void _abnormalData::AbnormalDataGive(int member, Ailment ailment, int seconds, float value)
{
    at(member, ailment).start(seconds, value);
}

void _abnormalData::AbnormalStateUpdating(int member)
{
    for (Timed& state : _states[member]) {
        state.step();
    }
}

void _abnormalData::AbnormalDataInheriting(_abnormalData& leaving)
{
    for (const int member : {kHero, kGuest}) {
        _states[member] = std::exchange(leaving._states[member], {});
    }
}

void _abnormalData::ubNormalDelete(Ailment ailment)
{
    for (int member = 0; member < kMembers; ++member) {
        AbnormalDataDelete(member, ailment);
    }
}

void _abnormalData::AbnormalDataUpdateBattleWin()
{
    ubNormalDelete(Ailment::Stone);
    ubNormalDelete(Ailment::BlownAway);
    for (const Ailment ailment : {Ailment::Blind, Ailment::TechnicalSealed}) {
        if (at(kHero, ailment).seconds == kUntilWin) AbnormalDataDelete(kHero, ailment);
    }
}

Members _abnormalData::having(Ailment ailment) const
{
    Members members;
    for (int member = 0; member < kMembers; ++member) {
        members[member] = has(member, ailment);
    }
    return members;
}

bool _abnormalData::canAct(int member) const
{
    return !isOut(member) && !has(member, Ailment::SkillSealed) && !has(member, Ailment::Chaos);
}

bool _abnormalData::isOut(int member) const
{
    return has(member, Ailment::Stone) || has(member, Ailment::BlownAway);
}

}  // namespace battle
