#include "GameLibs/Widgets/TakeTurns.h"

using namespace engine;

void takeTurns(Node& first, Node& second, float stay, float fade)
{
    const auto turn = [=](const Action& now, const Action& then) {
        return repeatForever(sequence(wait(stay), now, wait(stay), then));
    };
    first.run(turn(fadeOut(fade), fadeIn(fade)));
    second.setOpacity(0);
    second.run(turn(fadeIn(fade), fadeOut(fade)));
}

void takeTurns(const std::vector<Node*>& nodes)
{
    constexpr float kFade = 0.5f;
    constexpr float kStay = 1;
    constexpr float kTurn = kFade + kStay + kFade;
    const std::size_t last = nodes.size() - 1;
    for (std::size_t i = 0; last > 0 && i < nodes.size(); ++i) {
        nodes[i]->setOpacity(0);
        nodes[i]->run(
            repeatForever(sequence(wait(kTurn * static_cast<float>(i)), fadeIn(kFade), wait(kStay),
                                   fadeOut(kFade), wait(kTurn * static_cast<float>(last - i)))));
    }
}
