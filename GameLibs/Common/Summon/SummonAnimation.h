#pragma once

#include <optional>
#include <string>

#include "GameLibs/Common/Summon/SummonAnimationBridge.h"
#include "GameLibs/Common/Summon/SummonReveal.h"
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

    // The bridge and the stage must outlive it.
    static engine::Ref<SummonAnimation> create(SummonAnimationBridge& bridge, ViewAnime& stage);
    // Begins to read its large pictures. For a host that has sent a draw and waits.
    static void prepare();

    SummonAnimation(SummonAnimationBridge& bridge, ViewAnime& stage);

    // Starts to present the bridge's draw; the kind is the value of a define GACHA_TYPE_…. Returns
    // false, and stays idle, when the draw has no result.
    bool viewPrevAnimasion(int gachaKind);
    // Once a frame.
    State proc();
    State state() const { return _state; }

    // --- For the result page

    // Adds the button that calls viewAnimationEnd().
    void addEndButton(const std::string& caption, bool enabled = true);
    // The page shows one monster, rare enough to tell friends about.
    bool isWorthSharing() const;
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
    std::optional<SummonReveal> _reveal;
    FrameTimeline _timeline;
    engine::Ref<engine::Sprite> _curtain;
    engine::Ref<engine::Menu> _startButton;
};
