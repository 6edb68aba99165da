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
