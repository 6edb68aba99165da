#pragma once

#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/UserData/Records/UserAdventureData.h"
#include "GameLibs/Widgets/FrameTimeline.h"

// Announces a run's stage bonus: lightning strikes the stage and leaves a banner, from which the
// bonus flies to its corner (StageBonus.h).
class StageBonusEffect
{
public:
    // Starts reading the effect's large pictures in the background.
    static void prepare(StageBonus bonus);
    StageBonusEffect(ViewAnime& stage, StageBonus bonus);

    // Call once a frame.
    void step() { _timeline.step(); }
    // Takes lightning and banner off the stage. The bonus flies now, unless it has flown.
    void finish();

private:
    void strike();
    void releaseBonus();

    ViewAnime& _stage;
    const StageBonus _bonus;
    const engine::Ref<engine::Sprite> _thunder;
    const engine::Ref<engine::Node> _flash;
    const engine::Ref<engine::Sprite> _banner;
    FrameTimeline _timeline;
    bool _isReleased = false;
};
