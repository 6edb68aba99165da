#pragma once

#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/Widgets/FrameTimeline.h"

// Announces a run's stage bonus: lightning strikes the stage and leaves a banner, from which the
// bonus flies to its corner (StageBonus.h).
class StageBonusEffect
{
public:
    // False for 0, and for a kind that the game doesn't know.
    static bool exists(int kind) { return kind >= 1 && kind <= kLastKind; }
    // Starts reading the effect's large pictures in the background.
    static void prepare(int kind);
    StageBonusEffect(ViewAnime& stage, int kind);

    // Call once a frame.
    void step() { _timeline.step(); }
    // Takes lightning and banner off the stage. The bonus flies now, unless it has flown.
    void finish();

private:
    static constexpr int kLastKind = 6;

    void strike();
    void releaseBonus();

    ViewAnime& _stage;
    const int _kind;
    const engine::Ref<engine::Sprite> _thunder;
    const engine::Ref<engine::Node> _flash;
    const engine::Ref<engine::Sprite> _banner;
    FrameTimeline _timeline;
    bool _isReleased = false;
};
