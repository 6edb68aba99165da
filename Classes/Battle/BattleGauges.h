#pragma once

#include "Classes/Battle/Rules/Fight.h"
#include "GameLibs/Common/BattlePanel.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/Widgets/LifeGauge.h"

// Shows how a fight stands: the life gauge on the stage, and the panel's gauge and buttons.
class BattleGauges
{
public:
    // All three outlive it.
    BattleGauges(const battle::Fight& fight, BattlePanel& panel, ViewAnime& stage);

    // Once a step.
    void follow();

    // A new life gauge starts from the present hit points, without running up to them.
    void showLifeGauge();
    void removeLifeGauge();
    void switchParty();
    bool isSwitching() const;

private:
    LifeGauge::Lives lives() const;
    LifeGauge::Owner fighting() const;
    void followLives();
    MemberButton::Look lookOf(int member) const;
    MemberButton::Glow glow() const;

    const battle::Fight& _fight;
    const battle::Field& _field;
    BattlePanel& _panel;
    ViewAnime& _stage;
    engine::Weak<LifeGauge> _lifeGauge;
    int _steps = 0;  // for what blinks
};
