#pragma once

#include "Classes/Make/ForgeAnimation.h"

// The smith strikes once for each plus that the weapon had, and at least once. From plus 4 on,
// where a refining can fail, an explosion follows, and its smoke clears on the outcome.
class RefineAnimation : public ForgeAnimation
{
public:
    RefineAnimation(ViewAnime& stage, int plusBefore, bool succeeds, engine::Call<> ended);

private:
    bool isLong() const;
    void viewRefineAnimation();
    void addExplosion();
    void addLetters();
    void step() override;
    void skip() override;
    void hammer();

    FrameCues explosionCues();
    FrameCues successCues();
    FrameCues failureCues();
    cue::Act motion(Slot slot, int motion, bool loops = false);
    void showOutcome();
    void dropLetters(const engine::Action& landing);

    const int _plusBefore;
    const bool _succeeds;
    bool _isHammering = true;
    bool _isOutcomeShown = false;
    engine::Ref<engine::Sprite> _explosion;
    engine::Ref<engine::Sprite> _smoke;
    engine::Ref<engine::ColorLayer> _flash;
    std::vector<engine::Ref<engine::Sprite>> _letters;
};
