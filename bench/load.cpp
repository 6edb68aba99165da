// The whole start-up load against the stand-in server, and where its time goes: for each part of
// the bar the steps that it takes in a replayed run, and the time of this machine.
#include <chrono>
#include <cstdio>

#include "Classes/Startup/StartupLoadingThread.h"
#include "engine/Director.h"
#include "tests/Classes/WholeGame.h"

namespace {

constexpr struct
{
    int percent;  // at its end
    const char* name;
} kParts[] = {{12, "resources"},
              {36, "master data"},
              {60, "the player's data"},
              {92, "settings, news, prices, events"},
              {100, "a run to go on with"}};

}  // namespace

int main()
{
    WholeGame game;
    game.start();

    StartupLoadingThread loading;
    const WorkerThreadEx thread(loading);
    for (const auto& part : kParts) {
        const auto start = std::chrono::steady_clock::now();
        int steps = 0;
        while (!thread.hasEnded() && loading.percent() < part.percent) {
            engine::director().step();
            ++steps;
        }
        const std::chrono::duration<double, std::milli> time =
            std::chrono::steady_clock::now() - start;
        std::printf("load: %4d steps, %6.1f ms: %s\n", steps, time.count(), part.name);
    }
}
