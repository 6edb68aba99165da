#pragma once

#include <vector>

// One monster that a summon has brought.
struct LotResult
{
    unsigned monsterId = 0;
    unsigned skillId = 0;
    unsigned uniqueId = 0;      // among the player's monsters
    bool specialFlag = false;   // of the first result: the long reveal, with thunder
    bool mutationFlag = false;  // of the first result: the reveal spells out the mutation

    bool operator==(const LotResult&) const = default;
};

// The second base of a screen that hosts a SummonAnimation. It holds the draw to show, and has the
// three hooks that the animation calls.
class SummonAnimationBridge
{
public:
    void dataCopy(std::vector<LotResult> results) { _results = std::move(results); }
    const std::vector<LotResult>& getGachaResults() const { return _results; }

    // True when the result page shows the monster's power in the adventure.
    virtual bool isInAdventure() const { return false; }

    // Called before the animation builds anything: the screen hides its own controls.
    virtual void PrevAnimationPrevProc() {}
    // Called when the result page is up: the screen adds its buttons.
    virtual void AfterAnimationAfterProc() {}
    // Called when the result page's button has closed the animation: the screen sets itself up
    // again.
    virtual void AnimationEndAfterProc() {}

protected:
    ~SummonAnimationBridge() = default;

private:
    std::vector<LotResult> _results;
};
