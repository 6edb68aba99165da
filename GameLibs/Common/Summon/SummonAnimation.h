#pragma once

#include <optional>
#include <string>

#include "GameLibs/Common/Summon/SummonAnimationBridge.h"
#include "GameLibs/Common/Summon/SummonReveal.h"
#include "GameLibs/GameData/Place.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "engine/Menu.h"

// The whole presentation of a summon: a curtain with a start button, the reveal on the stage, the
// list of a ten-pull, and the result page. It darkens the screen below the stage and takes the
// touches there, so its host puts it on the base layer:
//
//     _animation = baseLayer().add(SummonAnimation::create(*this, *_stage));    // in init()
//     dataCopy(results);                                                        // for each draw
//     _animation->viewPrevAnimasion(define("GACHA_TYPE_EVENT_POINT"));
//     _animation->proc();                                                       // in proc()
//     _animation->addEndButton(generalText("Close"));             // in AfterAnimationAfterProc()
//     _animation->removeAnimationObject();                        // in leave()
class SummonAnimation : public engine::Layer
{
public:
    enum State { Idle = 1, Intro, SingleReveal, SpecialReveal, ManyReveal, ManyList, ResultPage };

    // The bridge and the stage must outlive the animation.
    static engine::Ref<SummonAnimation> create(SummonAnimationBridge& bridge, ViewAnime& stage);
    // Begins to read the large pictures of the light. A host calls this when it sends a draw.
    static void prepare();

    SummonAnimation(SummonAnimationBridge& bridge, ViewAnime& stage);

    // Starts to present the bridge's draw; the kind is the value of a define GACHA_TYPE_…. Returns
    // false, and stays idle, when the draw has no result.
    bool viewPrevAnimasion(int gachaKind);
    // Call once a frame.
    State proc();
    State state() const { return _state; }

    // --- For the result page

    // Adds the button that calls viewAnimationEnd().
    void addEndButton(const std::string& caption, bool enabled = true);
    // Adds the share button if the page shows one monster that is at least super rare. The share
    // screen returns to `back`.
    void offerSharing(Place back);
    // Closes the result page and tells the bridge.
    void viewAnimationEnd();

    // Takes all of a running presentation off the stage and the screen, characters included, and
    // goes idle without telling the bridge.
    void removeAnimationObject();

    bool touchBegan(const engine::Touch& touch) override;

private:
    void addCurtain();
    void frameCounterFlgOn();
    void beginReveal();
    void viewManyAfterAnimation();
    void viewAfterAnimation();
    void beginPhase(State state);
    engine::Node* addShade(float bottom);

    SummonAnimationBridge& _bridge;
    ViewAnime& _stage;
    State _state = Idle;
    std::vector<LotResult> _results;
    bool _isTenPull = false;
    int _starIndex = 0;  // of the next star on a ten-pull's list; it runs on from list to list
    std::optional<SummonReveal> _reveal;
    FrameTimeline _timeline;
    engine::Ref<engine::Sprite> _curtain;
    engine::Ref<engine::Menu> _startButton;
};
