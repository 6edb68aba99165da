#pragma once

#include "GameLibs/Stage/CharacterStage.h"
#include "GameLibs/Widgets/FrameTimeline.h"

// The scene after "strongest equipment": the hero chases the steward with the new weapon, and
// falls. The steward stops and despairs, or runs past and falls as well.
class StrongestScene
{
public:
    // `weapon` is an image number.
    StrongestScene(CharacterStage& stage, unsigned weapon, bool runsPast);

    // Once a frame. Returns false when the scene is over.
    bool animationProc();
    // Shows the final pose.
    void skip();

private:
    void characterSet(engine::Vec stewardPlace, bool stewardFacesLeft);
    void addChase();
    void addEnding();

    CharacterStage& _stage;
    const unsigned _weapon;
    const bool _runsPast;
    Character* _hero = nullptr;  // both stay on the stage for as long as the scene runs
    Character* _steward = nullptr;
    FrameTimeline _timeline;
    int _frame = 0;
};
