#pragma once

#include <memory>
#include <vector>

#include "GameLibs/Stage/CharacterStage.h"

// After the automatic organisation the hero and the new main row run in from the right and line up,
// in good order or with mishaps. Walker 0 is the hero; the members follow from 1, without gaps.
class BaseDirection
{
public:
    // Puts the walkers on the stage: `pattern` 1 and 2 are the mishaps.
    static std::unique_ptr<BaseDirection> create(CharacterStage& stage, int pattern);

    explicit BaseDirection(CharacterStage& stage);
    virtual ~BaseDirection() = default;

    // Once a frame.
    virtual void proc() = 0;
    // Puts every walker on its stop.
    virtual void skip();
    virtual bool checkEnded() const;

protected:
    static constexpr int kAbsent = -1;

    // The x at which a walker lines up.
    static float stop(int walker);
    int count() const { return static_cast<int>(_walkers.size()); }
    // Returns kAbsent for a walker that the party lacks; the functions below ignore such a walker.
    int motion(int walker) const;
    // Standing and walking loop, all else plays once. A motion that plays already goes on.
    void play(int walker, int motion);
    void shift(int walker, float way);
    // Moves left by `speed` points, but not past `limit`. Returns true once the walker is there.
    bool advance(int walker, float speed, float limit);
    // Advances a running walker, and lets it play the motion on its stop.
    void runToStop(int walker, float speed, int arrivalMotion);
    void placeOnStop(int walker);
    // Puts the walkers from `first` on at their stops, standing.
    void standFrom(int first);
    bool allStandFrom(int first) const;

private:
    Character* find(int walker) const;

    std::vector<engine::Weak<Character>> _walkers;
};
