#include "Classes/Battle/Rules/TimingGame.h"

#include <array>

namespace battle {
namespace {

constexpr float kSpeed = 6.5f;  // points a step
// The lengths of a bar's lead (A) and heart (B) by bar number, in pixels: two make a point.
constexpr std::array<float, 4> kBarOffsetsA{0, 57, 33, 30};
constexpr std::array<float, 4> kBarOffsetsB{30, 14, 14, 0};

// For a bar that overlaps the target, with its left end at x.
TimingGame::Judgement judgementAt(int number, float x)
{
    const float lead = TimingGame::leadOf(number);
    if (x + lead < TimingGame::kTargetRight && TimingGame::heartOf(number) > 0) {
        return TimingGame::Judgement::Perfect;
    }
    const bool good = x + lead / 2 < TimingGame::kTargetRight && x + lead > TimingGame::kTargetLeft;
    return good ? TimingGame::Judgement::Good : TimingGame::Judgement::Poor;
}

}  // namespace

float TimingGame::leadOf(int number)
{
    return kBarOffsetsA.at(number - 1) / 2;
}

float TimingGame::heartOf(int number)
{
    return kBarOffsetsB.at(number - 1) / 2;
}

void TimingGame::step(const Draw& draw)
{
    if (--_countdown == 0 && _bars.size() < kBars) {
        _bars.push_back({.number = draw(2, 4) - (_easier ? 1 : 0), .x = kStartX});
        _countdown = draw(10, 15);
    }

    for (Bar& bar : _bars) {
        if (!bar.active) continue;

        // A bar is judged where it stood one step before the picture that the player sees.
        const float left = bar.x + kSpeed;
        const float right = left + leadOf(bar.number) + heartOf(bar.number);
        if (right < 0) {
            judge(bar, Judgement::Miss);
        } else if (_tapped) {
            _tapped = false;
            const bool onTarget = left < kTargetRight && right > kTargetLeft;
            judge(bar, onTarget ? judgementAt(bar.number, left) : Judgement::Miss);
        } else {
            bar.x -= kSpeed;
        }
    }
    _tapped = false;
}

void TimingGame::judge(Bar& bar, Judgement judgement)
{
    bar.active = false;
    _results.push_back(judgement);
}

int TimingGame::score() const
{
    int score = 0;
    for (const Judgement judgement : _results)
        score += 25 - 5 * static_cast<int>(judgement);
    return score;
}

}  // namespace battle
