#pragma once

#include <array>
#include <optional>
#include <vector>

#include "GameLibs/Common/MemberButton.h"
#include "GameLibs/UserData/Rules/RunRules.h"
#include "GameLibs/Widgets/ArdyGauge.h"

class UserData;

// The panel below a battle's stage: the counters of experience and treasure boxes, the six buttons
// of each party, and the hero's gauge. The panel begins with the first party, all counters at 0 and
// an empty gauge. The run's buttons must have been fixed (TouchActions.h).
class BattlePanel : public engine::Layer
{
public:
    static constexpr int kButtons = 6;  // the hero, four members, the guest

    explicit BattlePanel(const UserData& user);

    void showParty(int party);
    // A button of the party that is shown.
    MemberButton& button(int member) const { return *_buttons[_party][member]; }
    std::optional<int> buttonAt(engine::Vec windowPoint) const;

    ArdyGauge& gauge() const { return *_gauge; }
    void setExp(int exp) { _expLabel->setNumber(exp); }
    void setTreasureCount(int kind, int count) { _treasureLabels[kind]->setNumber(count); }
    // The place of the icon of that kind of box.
    static engine::Vec treasurePlace(int kind);

private:
    void addCounters();
    void createButtonLayer(const UserData& user, bool second);

    std::vector<std::array<MemberButton*, kButtons>> _buttons;  // by party
    int _party = 0;
    ArdyGauge* _gauge;
    ExLabelNumber* _expLabel = nullptr;
    std::array<ExLabelNumber*, treasure::kBoxKinds> _treasureLabels{};
};
