#pragma once

#include <array>

#include "Classes/Battle/Rules/Marks.h"
#include "Classes/Battle/Rules/Timed.h"

namespace battle {

// The ailments of one party's members. Poison and Slow befall a party as a whole, and are kept in
// its status.
class _abnormalData
{
public:
    // Beyond any stage's length: the ailment lasts until the stage is won.
    static constexpr int kUntilWin = 999999;

    // `value` is that of the enemy's action. A second gift restarts the ailment; nothing stacks.
    void AbnormalDataGive(int member, Ailment ailment, int seconds, float value = 0);
    void AbnormalDataDelete(int member, Ailment ailment) { at(member, ailment).end(); }
    // Ends the ailment for all members.
    void ubNormalDelete(Ailment ailment);
    void removeAll() { _states = {}; }
    // Keeps the hero's FatigueArdy on, but without its effect.
    void resetHeroGaugeFactor() { at(kHero, Ailment::FatigueArdy).value = 0; }

    // Ages the member's ailments by one step.
    void AbnormalStateUpdating(int member);
    // The hero and the guest fight in both parties, and take their ailments along.
    void AbnormalDataInheriting(_abnormalData& leaving);
    void AbnormalDataUpdateBattleWin();

    bool has(int member, Ailment ailment) const { return at(member, ailment).on; }
    Members having(Ailment ailment) const;
    bool canAct(int member) const;
    // In Stone or blown away, a member takes no part in the party's hits.
    bool isOut(int member) const;

    float chargeScale(int member) const { return at(member, Ailment::Palsy).valueOr(1); }
    float coolScale(int member) const { return 1 + percent(member, Ailment::Fatigue, 0); }
    float attackScale(int member) const { return percent(member, Ailment::Faintness, 1); }
    float healScale(int member) const { return percent(member, Ailment::Despair, 1); }
    float heroGaugeFactor() const { return 1 - percent(kHero, Ailment::FatigueArdy, 0); }
    int chaosRate(int member) const { return toInt(at(member, Ailment::Chaos).valueOr(0)); }

private:
    Timed& at(int member, Ailment ailment) { return _states[member][static_cast<int>(ailment)]; }
    const Timed& at(int member, Ailment ailment) const
    {
        return _states[member][static_cast<int>(ailment)];
    }
    float percent(int member, Ailment ailment, float whenFree) const
    {
        return has(member, ailment) ? at(member, ailment).value * 0.01f : whenFree;
    }

    std::array<std::array<Timed, kAilments>, kMembers> _states{};
};

}  // namespace battle
