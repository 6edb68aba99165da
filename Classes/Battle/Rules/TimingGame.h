#pragma once

#include <vector>

#include "Classes/Battle/Rules/Basics.h"

namespace battle {

// The game before the hero throws his bean: five bars run from the right over a target, and the
// player taps as each bar is on the target.
class TimingGame
{
public:
    enum class Judgement { Perfect = 1, Good, Poor, Miss };
    struct Bar
    {
        int number = 0;  // 1 to 4: its picture and its zones; the higher, the harder
        float x = 0;     // of its left end, in points
        bool active = true;
    };

    static constexpr int kBars = 5;
    static constexpr int kPerfectScore = 100;
    // In points from the left.
    static constexpr float kStartX = 320;
    static constexpr float kTargetLeft = 29;
    static constexpr float kTargetRight = 36.5f;

    // The lengths of a bar's two zones, in points: the lead, and the heart behind it.
    static float leadOf(int number);
    static float heartOf(int number);

    // `easier`: a skill of the main party or its guest lowers each bar's number by one.
    explicit TimingGame(bool easier = false) : _easier(easier) {}

    void tap() { _tapped = true; }
    void step(const Draw& draw);

    // In the order of their appearance; a bar that was judged stays in the list, inactive.
    const std::vector<Bar>& bars() const { return _bars; }
    const std::vector<Judgement>& results() const { return _results; }
    bool isOver() const { return results().size() == kBars; }
    // From 25 for five misses to 100.
    int score() const;

private:
    void judge(Bar& bar, Judgement judgement);

    bool _easier;
    bool _tapped = false;
    int _countdown = 1;  // steps until the next bar
    std::vector<Bar> _bars;
    std::vector<Judgement> _results;
};

}  // namespace battle
