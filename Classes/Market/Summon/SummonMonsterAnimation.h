#pragma once

#include "Classes/Market/MarketVisit.h"
#include "GameLibs/SubScene.h"

class SummonAnimation;

// Presents the last draw, and offers on its result page to draw again, to share a rare monster, or
// to return to the summons.
class SummonMonsterAnimation : public SubScene, public SummonAnimationBridge
{
public:
    explicit SummonMonsterAnimation(MarketVisit& visit) : _summon(visit.summon) {}

    void init() override;
    void proc() override;
    void leave() override;

    void AfterAnimationAfterProc() override;
    void AnimationEndAfterProc() override;

private:
    void addAgainButton();
    void returnToSummons();

    SummonMonsterCommon& _summon;
    SummonAnimation* _animation = nullptr;
};
