#include "engine/Timeline.h"

#include <algorithm>
#include <iterator>

#include "engine/Node.h"

namespace engine {

void Timeline::add(std::shared_ptr<Timed> timed)
{
    (timed->kind == Timed::Kind::Step ? _steps : _actions).push_back(std::move(timed));
}

// Entries added meanwhile wait for the next step; ended entries are removed afterwards.
template <class Do>
void Timeline::forEach(List& list, Do act)
{
    const std::size_t count = list.size();
    for (std::size_t i = 0; i < count; ++i) {
        Timed* timed = list[i].get();
        if (timed->ended || timed->paused || !timed->node->isRunning()) continue;
        const Ref<Node> keep(timed->node);
        act(*timed);
    }
    // Ended entries are taken out first and freed last: freeing a callback's captures may start new
    // ones.
    const auto end =
        std::stable_partition(list.begin(), list.end(),
                              [](const std::shared_ptr<Timed>& timed) { return !timed->ended; });
    const List ended(std::make_move_iterator(end), std::make_move_iterator(list.end()));
    list.erase(end, list.end());
    for (const std::shared_ptr<Timed>& timed : ended) {
        if (timed->node) std::erase(timed->node->_timed, timed);
    }
}

void Timeline::advance(double seconds)
{
    forEach(_actions, [&](Timed& timed) {
        if (timed.kind == Timed::Kind::Player) {
            (timed.node->*timed.method)();
            return;
        }
        Action::Turn turn{*timed.node, seconds};
        timed.turn = &turn;
        if (timed.run->advance(turn)) timed.ended = true;
        timed.turn = nullptr;
    });
}

void Timeline::callSteps()
{
    forEach(_steps, [](Timed& timed) { (timed.node->*timed.method)(); });
}

}  // namespace engine
