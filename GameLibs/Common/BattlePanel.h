#pragma once

#include <array>
#include <optional>
#include <vector>

#include "GameLibs/Common/MemberButton.h"
#include "GameLibs/Widgets/ArdyGauge.h"

class UserData;

// What lies below a battle's stage: the counters of experience and treasure boxes, the six buttons
// of each party, and the hero's gauge. It begins with the first party, all counters at 0 and an
// empty gauge. The run's buttons must have been fixed (TouchActions.h).
class BattlePanel : public engine::Layer
{
public:
    static constexpr int kButtons = 6;  // the hero, four members, the guest
    static constexpr int kTreasureKinds = 3;

    explicit BattlePanel(const UserData& user);

    void showParty(int party);
    // A button of the party that is shown.
    MemberButton& button(int member) const { return *_buttons[_party][member]; }
    std::optional<int> buttonAt(engine::Vec windowPoint) const;

    ArdyGauge& gauge() const { return *_gauge; }
    void setExp(int exp) { _exp->setNumber(exp); }
    void setTreasureCount(int kind, int count) { _treasures[kind].count->setNumber(count); }
    engine::Vec treasurePlace(int kind) const { return _treasures[kind].place; }

private:
    struct Counter
    {
        engine::Vec place;
        ExLabelNumber* count = nullptr;
    };

    void addCounters();
    void createButtonLayer(const UserData& user, bool second);

    std::vector<std::array<MemberButton*, kButtons>> _buttons;  // by party
    int _party = 0;
    ArdyGauge* _gauge;
    ExLabelNumber* _exp = nullptr;
    std::array<Counter, kTreasureKinds> _treasures;
};
