#pragma once

#include "Classes/Battle/Rules/Fight.h"
#include "GameLibs/Common/BattlePanel.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/Widgets/LifeGauge.h"

// Shows a fight's figures: the life gauge on the stage, and the panel's gauge and buttons.
class BattleGauges
{
public:
    // The three arguments must outlive this object.
    BattleGauges(const battle::Fight& fight, BattlePanel& panel, ViewAnime& stage);

    // Once a step.
    void follow();

    // A new life gauge starts from the present hit points, without an animation.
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
    BattlePanel& _battleLayer;
    ViewAnime& _stage;
    engine::Weak<LifeGauge> _lifeGauge;
    int _steps = 0;  // the clock of the blinking gauge and buttons
};
