// The share of a frame that the fullest battle takes at double speed, without and with drawing: two
// parties against up to five enemies that use every action, with a finger on each button in turn.
// Also the slowest frame from the first stage to the boss, which includes the first use of each
// effect.
#include <cstdio>
#include <numeric>

#include "bench/Bench.h"
#include "tests/Classes/Battle/PlayedRun.h"

using namespace engine;
using battle::State;

namespace {

constexpr int kFramesPerStage = 900;
constexpr int kFramesPerButton = 50;
constexpr int kStagesColumn = 8;

// Holds one button after the other, and taps for any mini game that is open.
void playFingers(int frame)
{
    battle::Fight& fight = PlayedRun::fight();
    const int turn = frame / kFramesPerButton;
    if (frame % kFramesPerButton == 0) {
        fight.release();
        fight.press(turn % battle::kMembers);
        if (turn % 5 == 0) fight.release();
        if (turn % 11 == 0) fight.senderMemberChangeStart();
    }
    if (frame % 4 == 0) fight.tap();
    if (frame % kFramesPerStage == kFramesPerStage - 1) fight.debugEnemyKill();
}

double percentOfFrame(const std::vector<double>& times)
{
    return std::accumulate(times.begin(), times.end(), 0.0) / static_cast<double>(times.size()) /
           kFrame * 100;
}

}  // namespace

int main()
{
    Screen screen;
    PlayedRun game;
    game.world.set("define-player", "DEBUG_VIEW_DAMAGE_NUM", 1);
    game.world.set("master/4", {0, PlayedRun::kTrainingDungeon}, kStagesColumn, 6);
    game.world.remove("stages", {0, PlayedRun::kTrainingDungeon});
    game.world.add("stages", {PlayedRun::kTrainingDungeon, "100131:100132:100133:100134", 100131, 5,
                              100, 100});
    game.start();
    game.enter(PlayedRun::kTrainingDungeon, {.twoParties = true, .hourglass = true});
    game.fight().debugPlayerInvincible();

    std::vector<double> steps;
    std::vector<double> frames;
    for (int frame = 0; !game.isIn(State::ResultWait) && !game.isIn(State::GameOver); ++frame) {
        game.skipTalk();
        playFingers(frame);
        steps.push_back(milliseconds(1, [] { director().step(); }));
        frames.push_back(steps.back() + milliseconds(1, [&] { screen.draw(); }));
    }
    std::printf("battle: %.2f %% of a frame, %.1f %% with drawing; slowest of %zu frames %.1f ms\n",
                percentOfFrame(steps), percentOfFrame(frames), frames.size(),
                *std::max_element(frames.begin() + 1, frames.end()));
}
