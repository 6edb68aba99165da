#pragma once

#include <string>

#include "GameLibs/Common/Summon/StageProps.h"
#include "GameLibs/Widgets/FrameTimeline.h"

// The magic circle on the stage's floor, and the light that rises from it in a summon. The class
// only makes cues; its owner plays them:
//
//     _light.emplace(*stage, SummonLight::Rainbow);
//     _timeline.add(_light->rise(37, 37));
//     ...
//     _light->remove();
class SummonLight
{
public:
    enum Hue { Blue, Yellow, Red, Rainbow };

    static constexpr engine::Vec kCirclePlace{0, -42};
    static constexpr engine::Vec kLandingPlace{0, -47};  // of a thrown item
    static constexpr int kLightZ = 6;
    static constexpr int kFrontZ = 10;

    // Returns the name of the sheet with a pillar's cells.
    static std::string pillarPicture(Hue hue);
    // Adds a hidden pillar that shows its first cell.
    static engine::Ref<engine::Sprite> addPillar(StageProps& props, Hue hue,
                                                 engine::Vec place = {});

    // The circle appears after a second; all else stays hidden until its cue.
    SummonLight(engine::Node& stage, Hue hue);

    // Hides everything but the circle.
    void settle();
    // Takes everything off the stage.
    void remove() { _props.removeAll(); }

    // The whole effect, from the flash on frame 0 to the pillar's end on frame 126. The pillar
    // sounds and appears on the frames given. The stage is white from frame 62 to 112.
    FrameCues rise(int pillarSoundFrame, int pillarFrame) const;

    // --- The parts of the effect, for presentations with another timing

    // The flash where a thrown item lands.
    cue::Act itemEffect() const;
    // Eleven sparkles, one a frame.
    FrameCues sparkles() const;
    cue::Act showPillarCell(int cell) const;
    // The pillar swells and the stage turns white.
    cue::Act whiteOut() const;
    // The white fades again.
    cue::Act clearUp() const;
    // The pillar begins to dissolve.
    cue::Act unveil() const;

    const engine::Ref<engine::Sprite>& glow() const { return _glow; }
    const engine::Ref<engine::Sprite>& pillar() const { return _pillar; }
    const engine::Ref<engine::Sprite>& outerLight() const { return _outerLight; }

private:
    StageProps _props;
    engine::Ref<engine::Sprite> _circle;
    engine::Ref<engine::Sprite> _glow;  // the circle's lines, alight
    engine::Ref<engine::Sprite> _filter;
    engine::Ref<engine::Sprite> _pillar;
    engine::Ref<engine::Sprite> _outerLight;
    engine::Ref<engine::Sprite> _flash;
    engine::Ref<engine::ColorLayer> _white;
    std::vector<engine::Ref<engine::Sprite>> _sparkles;
};
