#include "GameLibs/Widgets/TakeTurns.h"

using namespace engine;

void takeTurns(Node& first, Node& second, float staySeconds, float fadeSeconds)
{
    const auto turn = [=](const Action& now, const Action& then) {
        return repeatForever(sequence(wait(staySeconds), now, wait(staySeconds), then));
    };
    first.run(turn(fadeOut(fadeSeconds), fadeIn(fadeSeconds)));
    second.setOpacity(0);
    second.run(turn(fadeIn(fadeSeconds), fadeOut(fadeSeconds)));
}

void takeTurns(const std::vector<Node*>& nodes)
{
    constexpr float kFadeSeconds = 0.5f;
    constexpr float kStaySeconds = 1;
    constexpr float kTurnSeconds = kFadeSeconds + kStaySeconds + kFadeSeconds;
    const std::size_t last = nodes.size() - 1;
    for (std::size_t i = 0; last > 0 && i < nodes.size(); ++i) {
        nodes[i]->setOpacity(0);
        nodes[i]->run(repeatForever(sequence(
            wait(kTurnSeconds * static_cast<float>(i)), fadeIn(kFadeSeconds), wait(kStaySeconds),
            fadeOut(kFadeSeconds), wait(kTurnSeconds * static_cast<float>(last - i)))));
    }
}
