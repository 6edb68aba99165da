#pragma once

#include <array>

#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/Gauge.h"

// The life bars along the upper edge of a battle's stage: the party's to the left of a skull, the
// enemy's to the right. The node's position is the stage's middle. In a battle with two parties,
// the waiting party's bar lies behind the fighting party's.
class LifeGauge : public engine::Node
{
public:
    enum Owner { Party, SecondParty, Enemy };
    struct Life
    {
        int now = 0;
        int max = 0;  // 0: there is no such party; the enemy has a bar before there are enemies
    };
    using Lives = std::array<Life, 3>;

    // `fighting` is one of the parties. `technical`: in place of the skull stands a counter.
    static engine::Ref<LifeGauge> create(const Lives& lives, Owner fighting, bool technical)
    {
        return engine::make<LifeGauge>(lives, fighting, technical);
    }

    LifeGauge(const Lives& lives, Owner fighting, bool technical);

    // Call once a frame: moves the bars towards `lives`.
    void viewLifeGauge(const Lives& lives, int technicalCount = 0);

    // Swaps the two parties' bars; the check returns true once the swap is finished.
    void switchPlayerLifeGauge(Owner fighting);
    bool checkSwitchPlayerLifeGaugeEnd() const;

    // --- Status effects shown on the bars

    // poisonGaugeShine() adds to the poison's opacity, which wraps round above 255.
    void setPoisonFlag(bool on, Owner owner) { _bars[owner].poisoned = on; }
    void poisonGaugeShine(int amount, Owner owner);
    void gaugeReset(Owner owner) { _bars[owner].poisonShine = 0; }
    // Shows fire on the gauge of the attacker's opponent.
    void setFireFlag(bool on, Owner attacker);
    // Hides how much life the enemy has.
    void setBlindFlg(bool on) { _blind = on; }

private:
    struct Bar
    {
        engine::Sprite* trough = nullptr;  // null without a second party
        Gauge* life = nullptr;
        Gauge* poison = nullptr;
        Gauge* fire = nullptr;
        ExLabelNumber* number = nullptr;  // shown to testers only
        bool poisoned = false;
        bool burning = false;
        std::uint8_t poisonShine = 0;
    };

    void addBar(Owner owner, const Life& life);
    engine::Vec placeOf(Owner owner, bool front) const;

    std::array<Bar, 3> _bars;
    ExLabelNumber* _technicalCount = nullptr;
    float _barY = 0;
    std::uint8_t _fireShine = 0;  // an opacity that wraps round
    bool _blind = false;
};
