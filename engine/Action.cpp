#include "engine/Action.h"

#include <algorithm>
#include <cmath>

#include "engine/Node.h"

namespace engine {

namespace {

// Sums of 1/30 s miss the end of an action by rounding; a step is some three hundred times longer.
constexpr double kTolerance = 1e-4;

class InstantRun : public Action::Run
{
public:
    explicit InstantRun(std::function<void(Action::Turn&)> act) : _act(std::move(act)) {}

    bool advance(Action::Turn& turn) override
    {
        _act(turn);
        return true;
    }

private:
    std::function<void(Action::Turn&)> _act;
};

Action instant(std::function<void(Action::Turn&)> act)
{
    return {true, [act] { return std::make_unique<InstantRun>(act); }};
}

class ChangeRun : public Action::Run
{
public:
    ChangeRun(double seconds, std::function<Change(Node&)> begin)
        : _seconds(seconds), _begin(std::move(begin))
    {
    }

    bool advance(Action::Turn& turn) override
    {
        if (!_change) _change = _begin(turn.node);
        _elapsed += turn.seconds;
        const bool ends = _elapsed >= _seconds - kTolerance;
        _change(turn.node, ends ? 1.0f : static_cast<float>(std::max(0.0, _elapsed / _seconds)));
        turn.seconds = ends ? _elapsed - _seconds : 0;
        return ends;
    }

private:
    double _seconds;
    double _elapsed = 0;
    std::function<Change(Node&)> _begin;
    Change _change;
};

class SequenceRun : public Action::Run
{
public:
    explicit SequenceRun(std::shared_ptr<const std::vector<Action>> parts)
        : _parts(std::move(parts))
    {
    }

    bool advance(Action::Turn& turn) override
    {
        for (; _next < _parts->size(); ++_next, _run = nullptr) {
            const Action& part = (*_parts)[_next];
            if (turn.stopped && !(turn.leaving && part.isInstant())) return true;
            if (!_run) _run = part.start();
            if (!_run->advance(turn)) return false;
        }
        return true;
    }

private:
    std::shared_ptr<const std::vector<Action>> _parts;
    std::size_t _next = 0;
    std::unique_ptr<Action::Run> _run;
};

// Ends with its longest part, and hands on what that one left of the step.
class TogetherRun : public Action::Run
{
public:
    explicit TogetherRun(const std::vector<Action>& parts)
    {
        for (const Action& part : parts) {
            _runs.push_back(part.start());
        }
    }

    bool advance(Action::Turn& turn) override
    {
        const double seconds = turn.seconds;
        double left = seconds;
        for (auto& run : _runs) {
            if (turn.stopped && !turn.leaving) return true;
            turn.seconds = seconds;
            if (run->advance(turn)) run = nullptr;
            left = std::min(left, turn.seconds);
        }
        std::erase(_runs, nullptr);
        turn.seconds = left;
        return _runs.empty();
    }

private:
    std::vector<std::unique_ptr<Action::Run>> _runs;
};

class RepeatRun : public Action::Run
{
public:
    RepeatRun(int times, Action action) : _left(times), _action(std::move(action)) {}

    bool advance(Action::Turn& turn) override
    {
        while (_left != 0) {
            const double before = turn.seconds;
            if (!_run) _run = _action.start();
            if (!_run->advance(turn)) return false;
            _run = nullptr;
            if (_left > 0) --_left;
            if (turn.stopped) return true;
            // A pass that takes no time would go on for ever within this step.
            if (_left < 0 && turn.seconds >= before) return false;
        }
        return true;
    }

private:
    int _left;  // negative: for ever
    Action _action;
    std::unique_ptr<Action::Run> _run;
};

Action repeated(int times, Action action)
{
    return {false, [times, action] { return std::make_unique<RepeatRun>(times, action); }};
}

bool allInstant(const std::vector<Action>& parts)
{
    return std::all_of(parts.begin(), parts.end(), [](const Action& a) { return a.isInstant(); });
}

std::uint8_t channel(float value)
{
    return static_cast<std::uint8_t>(std::clamp(std::lround(value), 0L, 255L));
}

float between(float from, float to, float part)
{
    return part == 1 ? to : from + (to - from) * part;
}

// Where a moving node is, counted from its start, after a part of its time.
using Way = std::function<Vec(float part)>;

Way line(Vec end)
{
    return [end](float part) { return end * part; };
}

Way jump(Vec end, float height)
{
    return [=](float part) { return end * part + Vec{0, height * 4 * part * (1 - part)}; };
}

Way curve(Vec control1, Vec control2, Vec end)
{
    return [=](float part) {
        const float rest = 1 - part;
        return control1 * (3 * part * rest * rest) + control2 * (3 * part * part * rest) +
               end * (part * part * part);
    };
}

Action travelTo(float seconds, Vec end, std::function<Way(Vec start)> plan)
{
    return change(seconds, [=](Node& node) -> Change {
        return [end, start = node.position(), way = plan(node.position())](Node& node, float part) {
            node.setPosition(part == 1 ? end : start + way(part));
        };
    });
}

// Moves the node along `way`, in addition to its other movements.
Action travelBy(float seconds, Way way)
{
    return change(seconds, [way](Node&) -> Change {
        return [way, done = Vec{}](Node& node, float part) mutable {
            const Vec now = way(part);
            node.setPosition(node.position() + now - done);
            done = now;
        };
    });
}

Action fade(float seconds, std::function<int(Node&)> from, int to)
{
    return change(seconds, [from, to](Node& node) -> Change {
        const auto start = static_cast<float>(from(node));
        return [start, to](Node& node, float part) {
            node.setOpacity(channel(between(start, static_cast<float>(to), part)));
        };
    });
}

}  // namespace

Action change(float seconds, std::function<Change(Node&)> begin)
{
    return {seconds <= 0, [seconds, begin] {
                return std::make_unique<ChangeRun>(std::max(0.0f, seconds), begin);
            }};
}

// --- Order

Action sequence(std::vector<Action> parts)
{
    const bool atOnce = allInstant(parts);
    const auto shared = std::make_shared<const std::vector<Action>>(std::move(parts));
    return {atOnce, [shared] { return std::make_unique<SequenceRun>(shared); }};
}

Action together(std::vector<Action> parts)
{
    const bool atOnce = allInstant(parts);
    return {atOnce, [parts = std::move(parts)] { return std::make_unique<TogetherRun>(parts); }};
}

Action repeat(int times, Action action)
{
    return repeated(std::max(0, times), std::move(action));
}

Action repeatForever(Action action)
{
    return repeated(-1, std::move(action));
}

Action wait(float seconds)
{
    return change(seconds, [](Node&) -> Change { return [](Node&, float) {}; });
}

// --- At once

Action call(const Object* receiver, std::function<void()> function)
{
    const Call<> call(receiver, std::move(function));
    return instant([call](Action::Turn&) { call(); });
}

Action show()
{
    return instant([](Action::Turn& turn) { turn.node.setVisible(true); });
}

Action hide()
{
    return instant([](Action::Turn& turn) { turn.node.setVisible(false); });
}

Action removeSelf()
{
    return instant([](Action::Turn& turn) {
        turn.leaving = true;
        turn.node.removeFromParent();
    });
}

// --- Place

Action moveTo(float seconds, Vec end)
{
    return travelTo(seconds, end, [end](Vec start) { return line(end - start); });
}

Action moveBy(float seconds, Vec way)
{
    return travelBy(seconds, line(way));
}

Action jumpTo(float seconds, Vec end, float height)
{
    return travelTo(seconds, end, [=](Vec start) { return jump(end - start, height); });
}

Action jumpBy(float seconds, Vec way, float height)
{
    return travelBy(seconds, jump(way, height));
}

Action curveBy(float seconds, Vec control1, Vec control2, Vec end)
{
    return travelBy(seconds, curve(control1, control2, end));
}

Action scaleTo(float seconds, float x, float y)
{
    return change(seconds, [x, y](Node& node) -> Change {
        return [x, y, fromX = node.scaleX(), fromY = node.scaleY()](Node& node, float part) {
            node.setScale(between(fromX, x, part), between(fromY, y, part));
        };
    });
}

Action scaleBy(float seconds, float x, float y)
{
    return change(seconds, [x, y](Node& node) -> Change {
        return [x, y, fromX = node.scaleX(), fromY = node.scaleY()](Node& node, float part) {
            node.setScale(between(fromX, fromX * x, part), between(fromY, fromY * y, part));
        };
    });
}

Action rotateTo(float seconds, float degrees)
{
    return change(seconds, [degrees](Node& node) -> Change {
        return [degrees, from = node.rotation()](Node& node, float part) {
            node.setRotation(between(from, degrees, part));
        };
    });
}

Action rotateBy(float seconds, float degrees)
{
    return change(seconds, [degrees](Node& node) -> Change {
        return [degrees, from = node.rotation()](Node& node, float part) {
            node.setRotation(from + degrees * part);
        };
    });
}

Action turn(float seconds, float fromDegrees, float toDegrees)
{
    return change(seconds, [=](Node&) -> Change {
        return [=](Node& node, float part) { node.setTurn(between(fromDegrees, toDegrees, part)); };
    });
}

// --- Look

Action fadeIn(float seconds)
{
    return fade(seconds, [](Node&) { return 0; }, 255);
}

Action fadeOut(float seconds)
{
    return fade(seconds, [](Node&) { return 255; }, 0);
}

Action fadeTo(float seconds, int opacity)
{
    return fade(seconds, [](Node& node) { return node.opacity(); }, opacity);
}

Action tintTo(float seconds, Color color)
{
    return change(seconds, [color](Node& node) -> Change {
        return [color, from = node.color()](Node& node, float part) {
            node.setColor({channel(between(from.r, color.r, part)),
                           channel(between(from.g, color.g, part)),
                           channel(between(from.b, color.b, part))});
        };
    });
}

Action blink(float seconds, int times)
{
    return change(seconds, [times](Node& node) -> Change {
        return [times, wasVisible = node.isVisible()](Node& node, float part) {
            const float phase = std::fmod(part * static_cast<float>(times), 1.0f);
            node.setVisible(part == 1 ? wasVisible : phase > 0.5f);
        };
    });
}

}  // namespace engine
