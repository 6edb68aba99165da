#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/Call.h"
#include "engine/Geometry.h"

namespace engine {

class Node;

// An animation of a node. An Action is a value: it can run many times and on many nodes.
//
//     icon->run(sequence(wait(0.5f), fadeIn(0.2f), call(this, [this] { open(); }), removeSelf()));
//
// All movement is linear. An action of n/30 s lasts exactly n steps and ends exactly on its end
// value; a sequence carries the rest of a step into its next part.
class Action
{
public:
    // One step of one running action.
    struct Turn
    {
        Node& node;
        double seconds;        // left of the step; an action subtracts the time it uses
        bool stopped = false;  // the node has stopped this action meanwhile
        bool leaving = false;  // the node has removed itself: only instant parts still run
    };
    // An action under way. advance() returns true once it has ended.
    class Run
    {
    public:
        virtual ~Run() = default;
        virtual bool advance(Turn& turn) = 0;
    };
    using Start = std::function<std::unique_ptr<Run>()>;

    Action(bool instant, Start start)
        : _start(std::make_shared<const Start>(std::move(start))), _instant(instant)
    {
    }

    std::unique_ptr<Run> start() const { return (*_start)(); }
    bool isInstant() const { return _instant; }

private:
    std::shared_ptr<const Start> _start;
    bool _instant;
};

// --- Order

Action sequence(std::vector<Action> parts);
Action together(std::vector<Action> parts);
template <class... Parts>
Action sequence(Action first, Parts... rest)
{
    return sequence(std::vector<Action>{std::move(first), std::move(rest)...});
}
template <class... Parts>
Action together(Action first, Parts... rest)
{
    return together(std::vector<Action>{std::move(first), std::move(rest)...});
}
Action repeat(int times, Action action);
Action repeatForever(Action action);
Action wait(float seconds);

// --- Instant actions

// Calls `function`, unless `receiver` has been destroyed.
Action call(const Object* receiver, std::function<void()> function);
Action show();
Action hide();
// Takes the node out of its parent with clean-up. Instant parts after it still run.
Action removeSelf();

// --- Place. The "By" actions add to the node's other movements.

Action moveTo(float seconds, Vec end);
Action moveBy(float seconds, Vec way);
Action jumpTo(float seconds, Vec end, float height);
Action jumpBy(float seconds, Vec way, float height);
// A cubic curve with two control points; all three are distances from the start.
Action curveBy(float seconds, Vec control1, Vec control2, Vec end);

Action scaleTo(float seconds, float x, float y);
Action scaleBy(float seconds, float x, float y);
inline Action scaleTo(float seconds, float scale)
{
    return scaleTo(seconds, scale, scale);
}
inline Action scaleBy(float seconds, float factor)
{
    return scaleBy(seconds, factor, factor);
}
Action rotateTo(float seconds, float degrees);
Action rotateBy(float seconds, float degrees);
// Turns the node about its upright axis and leaves it so; 180 degrees is mirrored.
Action turn(float seconds, float fromDegrees, float toDegrees);

// --- Look

Action fadeIn(float seconds);   // from 0 to 255, ignoring the current opacity
Action fadeOut(float seconds);  // from 255 to 0
Action fadeTo(float seconds, int opacity);
Action tintTo(float seconds, Color color);
Action blink(float seconds, int times);

// --- Custom actions. `begin` is called with the node when the action starts. It returns the
// function that updates the node each step, with `part` going from 0 to exactly 1.

using Change = std::function<void(Node&, float part)>;
Action change(float seconds, std::function<Change(Node&)> begin);

}  // namespace engine
