// What a step of the running game at home takes of a frame, without and with drawing.
#include <cstdio>

#include "bench/Bench.h"
#include "engine/Canvas.h"
#include "tests/Classes/WholeGame.h"

using namespace engine;

namespace {

constexpr int kSteps = 300;
constexpr double kFrame = 1000.0 / kStepsPerSecond;

}  // namespace

int main()
{
    const Offscreen screen;
    Canvas canvas(screen.window);
    WholeGame game(VELNOR_RESOURCES);
    if (!game.enter()) return 1;

    const double step = milliseconds(kSteps, [] { director().step(); });
    const double frame = milliseconds(kSteps, [&] {
        director().step();
        director().draw(canvas);
        screen.finish();
    });
    std::printf("game: %.2f %% of a frame, %.1f %% with drawing (%.3f ms, %.3f ms)\n",
                step / kFrame * 100, frame / kFrame * 100, step, frame);
}
