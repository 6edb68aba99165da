#pragma once

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/Scene.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/Widgets/TouchControlLayer.h"
#include "engine/Texture.h"

// Shows the area that GameData asks for, and the stage above it. While one area gives way to the
// next, the screen goes dark, the stage hides behind its curtain, and nothing can be pressed.
class SceneSwitch
{
public:
    // How far the stage is moved up at a place, in points: stories are told lower down the screen.
    static float stageOffset(Place place);

    // `root` shows the scenes, and owns this switch.
    explicit SceneSwitch(engine::Node& root);

    // Opens the first scene, without a fade.
    void open(Place place);

    // Call once a frame, in this order.
    void procScene();
    void procStage();
    void update();

    // True while another scene is requested, or its tables, mask or curtain are still on their way.
    bool isBusy() const;

private:
    enum class Phase {
        Shown,
        Hiding,     // until the mask is dark and the curtain closed
        Revealing,  // until the mask is gone and the curtain open
        Covering,   // the same for a screen that rearranges the stage within its scene
        Uncovering
    };

    bool isSwapping() const { return _phase == Phase::Hiding || _phase == Phase::Revealing; }
    void takeRequest();
    void hide();
    void cover();
    void shade(GameData::Mask mask, float seconds);
    bool hasFaded() const { return !_mask->hasActions(); }
    bool isCurtain(Curtain::State state) const;
    bool bringCurtain(Curtain::State wanted);
    void finishChange();

    void changeSceneFadeOutDone();
    void show(Place place, const engine::Ref<Scene>& next);
    void hideNextFrame() const;
    void setStage(bool wanted);

    engine::Node& _root;
    engine::Layer* _stagePlace;  // holds the stage, and stands lower for stories
    ViewAnime* _stage = nullptr;
    engine::Ref<Scene> _scene;
    engine::Sprite* _mask;
    TouchControlLayer* _blocker;
    Phase _phase = Phase::Shown;
    bool _withCurtain = false;
    // The curtain's picture stays on the graphics card while the status area has no stage: sending
    // it again takes longer than a frame.
    const engine::Ref<engine::Texture> _curtainPicture = engine::Texture::load(Curtain::kPicture);
};
