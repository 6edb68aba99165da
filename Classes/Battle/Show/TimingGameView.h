#pragma once

#include <vector>

#include "Classes/Battle/Rules/TimingGame.h"
#include "engine/Sprite.h"

// The hero's timing game, in place of the buttons: bars run over a target, and a frame collects the
// judgements. The view takes no touches and judges nothing.
class TimingGameView : public engine::Layer
{
public:
    TimingGameView();

    // Puts the bars where the game has them.
    void follow(const battle::TimingGame& game);
    void specialTouchFunc();
    // The word pops up at the target; the icon stays in the frame's place `index`, from 0.
    void addSpecialResultFont(battle::TimingGame::Judgement judgement);
    void addSpecialResultIcon(battle::TimingGame::Judgement judgement, int index);
    void showAllPerfect();

private:
    void createSpecialLayer();
    void createSpecialStar();

    const float _laneY;
    engine::Sprite* _heart = nullptr;
    engine::Sprite* _resultFrame = nullptr;
    engine::Weak<engine::Sprite> _word;
    std::vector<engine::Sprite*> _bars;
};
