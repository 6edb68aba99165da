#pragma once

#include "Classes/Battle/Results/Farewell.h"

// The last result screen, after a first clear: credits its stones and shows them. The last dungeon
// of a story's episode leads on to its scene.
class BattleResultBonus : public Farewell
{
public:
    BattleResultBonus() : Farewell(Sounds::Full) {}

    void init() override;
    bool touchBegan(const engine::Touch&) override { return true; }

private:
    void nextButton();
};
