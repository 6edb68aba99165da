#include "engine/Thread.h"

#include <atomic>
#include <chrono>

#include "engine/Clock.h"
#include "tests/engine/Stage.h"

using namespace engine;

namespace {

class ThreadTest : public Stage
{
protected:
    ~ThreadTest() override { gameClock().followRealTime(); }
};

// Hands three jobs to the main thread, as the loader does, and records the step of each.
std::string load()
{
    std::string notes;
    std::atomic<bool> isDone = false;
    std::atomic<int> step = 0;
    Thread loader([&](Thread& thread) {
        for (const char* name : {"a", "b", "c"}) {
            isDone = false;
            director().onNextStep([&] { isDone = true; });
            while (!isDone && thread.pause(0.05)) {
            }
            notes += name + std::to_string(step) + " ";
        }
    });
    while (!loader.hasEnded()) {
        ++step;
        director().step();
    }
    return notes;
}

}  // namespace

TEST_F(ThreadTest, ReplayedRunsGoTheSameWay)
{
    gameClock().replayFrom(1'000);
    for (int i = 0; i < 50; ++i) {
        ASSERT_EQ(load(), "a3 b5 c7 ");
    }
}

TEST_F(ThreadTest, WorksBesideTheMainThreadInRealTime)
{
    EXPECT_FALSE(load().empty());
}

TEST_F(ThreadTest, StopsAtOnceWhateverItWaitsFor)
{
    const auto start = std::chrono::steady_clock::now();
    for (const bool replayed : {false, true}) {
        if (replayed) gameClock().replayFrom(0);
        std::atomic<int> turns = 0;
        Thread loader([&](Thread& thread) {
            while (!thread.isToldToStop()) {
                ++turns;
                thread.pause(60);
            }
        });
        while (turns == 0) {
            director().step();
        }
        loader.stop();
        EXPECT_EQ(turns, 1);
        EXPECT_TRUE(loader.hasEnded());
    }
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(10));
}

TEST_F(ThreadTest, ReplayedTimeMovesWithTheSteps)
{
    const std::time_t start = 1'700'000'000;
    gameClock().replayFrom(start);
    EXPECT_EQ(gameClock().randomSeed(), start);
    director().reset();
    steps(59);
    EXPECT_EQ(gameClock().now(), start + 1);
    steps(1);
    EXPECT_EQ(gameClock().now(), start + 2);
}
