#pragma once

#include "GameLibs/Common/Summon/StageProps.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/Widgets/FrameTimeline.h"
#include "engine/Call.h"

// The smith at the desk, watched by the hero and the steward: the base of the animations of making
// and refining. It lies on a screen's base layer, darkens the screen and takes all touches. The
// first touch ends the lead-in, the second one the animation.
class ForgeAnimation : public engine::Layer
{
public:
    bool touchBegan(const engine::Touch&) override;
    // Touches do nothing to an animation that is not skippable.
    void setSkippable(bool isSkippable) { _isSkippable = isSkippable; }
    // Takes characters and props off the stage, and the animation off the screen.
    void close();

protected:
    enum Slot { kHero = 1, kSteward, kSmith };
    static constexpr engine::Vec kDeskPlace{33, -48};
    static constexpr int kEffectZ = 5;  // in front of characters and desk

    // `ended` is called once, with the last picture still on the stage.
    ForgeAnimation(ViewAnime& stage, engine::Call<> ended);

    // Fades to black, sets the stage behind it, and calls `play`.
    void leadIn(std::function<void()> play);
    // Called once a frame between `play` and the end.
    virtual void step() { _timeline.step(); }
    // Jumps to the last picture.
    virtual void skip() {}
    void end();

    Character& character(Slot slot) const { return *_stage.getCharaData(slot); }
    void throwSparks();

    ViewAnime& _stage;
    StageProps _props;
    FrameTimeline _timeline;
    engine::Ref<engine::Sprite> _material;  // on the desk

private:
    enum class Phase { LeadIn, Playing, Ended };

    void showSet();
    void begin();
    void onFrame() { step(); }

    const engine::Call<> _ended;
    std::function<void()> _play;
    Phase _phase = Phase::LeadIn;
    bool _isSkippable = true;
    engine::Ref<engine::Sprite> _desk;
    std::vector<engine::Ref<engine::Sprite>> _sparks;
    engine::Node* _dimmer = nullptr;
    engine::Node* _blackout = nullptr;
};

// The smith starts on a new product with three blows.
class MakeAnimation : public ForgeAnimation
{
public:
    MakeAnimation(ViewAnime& stage, engine::Call<> ended);

private:
    void viewMakeAnimation();
};
