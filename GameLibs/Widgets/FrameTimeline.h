#pragma once

#include <functional>
#include <map>
#include <vector>

#include "engine/Director.h"
#include "engine/Node.h"

// For actions that last a number of frames.
constexpr float framesToSeconds(int frames)
{
    return static_cast<float>(frames) / engine::kStepsPerSecond;
}

namespace cue {
using Act = std::function<void()>;
}

// One row of a presentation: an act and its frame.
struct FrameCue
{
    int frame;
    cue::Act act;
};
using FrameCues = std::vector<FrameCue>;

// Plays tables of cues, one frame for each step. Cues of one frame run in the order of adding.
//
//     _timeline.add({{10, cue::appear(light, 0.4f)}, {25, cue::run(light, fadeOut(1))}});
//     ...
//     _timeline.step();  // once a frame
class FrameTimeline
{
public:
    // The table's frame 0 is the timeline's frame `start`.
    void add(FrameCues cues, int start = 0);
    // Drops all cues and goes back to frame 0. A cue may call this, and add others.
    void clear();

    void step();

private:
    std::multimap<int, cue::Act> _cues;  // by frame
    int _frame = 0;
};

// Acts that most presentations have. Each keeps its node alive.
namespace cue {

Act all(std::vector<Act> acts);
Act play(const char* effect);
Act run(engine::Ref<engine::Node> node, engine::Action action);
Act show(engine::Ref<engine::Node> node);
Act hide(engine::Ref<engine::Node> node);
// Shows a hidden node by fading it in.
Act appear(engine::Ref<engine::Node> node, float seconds);

// A cue for each frame from `first` to `last`; the act gets the frame.
FrameCues during(int first, int last, const std::function<void(int frame)>& act);

}  // namespace cue
