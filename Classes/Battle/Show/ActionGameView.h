#pragma once

#include "Classes/Battle/Rules/Events.h"
#include "GameLibs/Widgets/Gauge.h"

// One large button over the dimmed buttons of the party, with a gauge that runs out: to dodge a
// boss's special, or to be tapped as fast as possible in the rush. BattleScene takes the touches.
class ActionGameView : public engine::ColorLayer
{
public:
    explicit ActionGameView(battle::ActionGame::Kind game);

    // `share` runs from 0 to 1.
    void setGauge(float share);
    bool buttonHolds(engine::Vec windowPoint) const { return _button->holds(windowPoint); }

private:
    void createActionButton();

    Gauge* _gauge = nullptr;
    engine::Sprite* _button = nullptr;
};
