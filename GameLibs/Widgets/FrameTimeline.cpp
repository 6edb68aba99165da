#include "GameLibs/Widgets/FrameTimeline.h"

#include "GameLibs/Core/Sounds.h"

using namespace engine;

void FrameTimeline::add(FrameCues cues, int start)
{
    for (FrameCue& cue : cues) {
        _cues.emplace(start + cue.frame, std::move(cue.act));
    }
}

void FrameTimeline::clear()
{
    _cues.clear();
    _frame = 0;
}

void FrameTimeline::step()
{
    // The due cues are taken out first: an act may change the timeline.
    std::vector<cue::Act> due;
    const auto [first, last] = _cues.equal_range(_frame++);
    for (auto entry = first; entry != last; ++entry) {
        due.push_back(std::move(entry->second));
    }
    _cues.erase(first, last);
    for (const cue::Act& act : due) {
        act();
    }
}

namespace cue {

Act all(std::vector<Act> acts)
{
    return [acts = std::move(acts)] {
        for (const Act& act : acts) {
            act();
        }
    };
}

Act play(const char* effect)
{
    return [effect] { playSound(effect); };
}

Act run(Ref<Node> node, Action action)
{
    return [=] { node->run(action); };
}

Act show(Ref<Node> node)
{
    return [=] { node->setVisible(true); };
}

Act hide(Ref<Node> node)
{
    return [=] { node->setVisible(false); };
}

Act appear(Ref<Node> node, float seconds)
{
    return [=] {
        node->setOpacity(0);
        node->setVisible(true);
        node->run(fadeIn(seconds));
    };
}

FrameCues during(int first, int last, const std::function<void(int)>& act)
{
    FrameCues cues;
    for (int frame = first; frame <= last; ++frame) {
        cues.push_back({frame, [act, frame] { act(frame); }});
    }
    return cues;
}

}  // namespace cue
