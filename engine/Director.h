#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <mutex>
#include <vector>

#include "engine/Node.h"
#include "engine/Timeline.h"
#include "engine/Touch.h"

namespace engine {

class Canvas;

inline constexpr int kStepsPerSecond = 30;
inline constexpr double kStepSeconds = 1.0 / kStepsPerSecond;

// Runs one scene, step by step. In a step come first the touches and at most one HTTP reply, then
// actions and animation players, then the nodes' own steps; drawing is separate.
class Director
{
public:
    // The new scene takes over between two steps, and the old one is freed.
    void replace(Ref<Node> scene);
    // The same behind a horizontal flip of half a second: both live, and no touches arrive.
    void replaceWithFlip(Ref<Node> scene);
    bool isFlipping() const { return static_cast<bool>(_leaving); }
    Node* scene() const { return _scene.get(); }

    void step();
    void draw(Canvas& canvas);
    std::uint64_t steps() const { return _steps; }

    // The running step is the last one; its scene stays until reset(). From any thread.
    void end() { _ended = true; }
    bool hasEnded() const { return _ended; }

    // In the background nothing moves and no reply arrives.
    void pause();
    void resume();
    bool isPaused() const { return _paused; }

    // The speed of actions, delayed calls, timers and animation players; per-frame steps keep
    // theirs.
    void setAllSpeedFactor(float factor) { _speed = factor; }
    // The seconds that pass for them in a step.
    double stepSeconds() const { return kStepSeconds * _speed; }

    // Runs a function at the start of the next step. From any thread.
    void onNextStep(std::function<void()> function);
    // Calls once everything else in this step, or in the next one, is done; then comes drawing.
    void onStepEnd(Call<> call) { _stepEnd.push_back(std::move(call)); }

    // Input from the window, in window points.
    void fingerDown(int finger, Vec position);
    void fingerMoved(int finger, Vec position);
    void fingerUp(int finger, Vec position);
    void pressBack();

    // While disabled, no node gets a touch.
    void setTouchesEnabled(bool enabled) { _touches.setEnabled(enabled); }
    // Cancels the touches in progress, and ignores those that begin before the next step. For a
    // node that covers the screen and blocks new touches, or a screen that is about to go.
    void cancelTouches();
    // If the latest tap becomes a double tap, its second half reaches no node. For a node that
    // comes up under the finger, before the player can have read it.
    void ignoreSecondTap() { _touches.ignoreSecondTap(); }
    // Whether a tap there would reach no node now, for either reason.
    bool ignoresTap(Vec position) const { return _ignoresTouches || _touches.ignoresTap(position); }

    // Frees everything, as at the start of the program.
    void reset();

private:
    friend class Node;

    void changeScene();
    void free(Ref<Node> scene);
    void stepFlip();
    void runHandedOver();

    Ref<Node> _scene;
    Ref<Node> _next;
    Ref<Node> _leaving;  // the old scene during a flip
    bool _flips = false;
    int _flipStep = 0;

    Timeline _timeline;
    TouchDispatcher _touches;
    bool _ignoresTouches = false;           // until the next step
    std::atomic<std::uint64_t> _steps = 0;  // other threads ask the clock
    std::vector<Call<>> _stepEnd;
    float _speed = 1;
    bool _paused = false;
    std::atomic<bool> _ended = false;

    std::mutex _mutex;
    std::vector<std::function<void()>> _handedOver;
};

Director& director();

}  // namespace engine
