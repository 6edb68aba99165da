#pragma once

#include <memory>
#include <vector>

#include "engine/Action.h"

namespace engine {

// An action, a timer or a call at every step.
struct Timed
{
    enum class Kind { Action, Timer, Step, Player };

    Kind kind;
    std::unique_ptr<Action::Run> run = nullptr;  // of an action or a timer
    void (Node::*method)() = nullptr;            // called by a schedule
    int tag = 0;                                 // of an action
    Node* node = nullptr;
    Action::Turn* turn = nullptr;  // while it advances
    bool paused = false;
    bool ended = false;

    void end()
    {
        ended = true;
        if (turn) turn->stopped = true;
    }
};

// All actions, timers and per-step calls, in the order in which they were started. Those of a node
// outside the running scene wait.
class Timeline
{
public:
    void add(std::shared_ptr<Timed> timed);

    // Actions, timers and animation players.
    void advance(double seconds);
    // The calls at every step.
    void callSteps();

private:
    using List = std::vector<std::shared_ptr<Timed>>;

    template <class Do>
    void forEach(List& list, Do act);

    List _actions;
    List _steps;
};

}  // namespace engine
