#include "Classes/Land/Directions.h"

#include <algorithm>

#include "GameLibs/Stage/PartyScenes.h"
#include "GameLibs/UserData/Records/PartyData.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Display.h"

using namespace engine;

namespace {

constexpr float kWalkerDistance = 50;

float windowWidth()
{
    return display().windowSize().width;
}

// The walkers' usual speed, in points a frame.
float trotSpeed()
{
    return windowWidth() / 60;
}

class DirectionNormal : public BaseDirection
{
public:
    using BaseDirection::BaseDirection;

    void proc() override
    {
        for (int walker = 0; walker < count(); ++walker) {
            runToStop(walker, trotSpeed(), Motion::Stand);
        }
    }
};

// The third member trips, and the second leaps over it.
class DirectionPattern1 : public BaseDirection
{
public:
    explicit DirectionPattern1(CharacterStage& stage) : BaseDirection(stage)
    {
        shift(kLeaper, 90);
        shift(kTripper, -50);
        shift(4, 50);
    }

    void proc() override
    {
        const float speed = trotSpeed();
        runToStop(0, speed, Motion::Cheer);
        runToStop(1, speed, Motion::Stand);
        leap(speed);
        trip(speed);
        runToStop(4, speed, Motion::Fret);
    }

private:
    static constexpr int kLeaper = 2;
    static constexpr int kTripper = 3;

    void leap(float speed)
    {
        if (motion(kLeaper) == Motion::Run) {
            if (advance(kLeaper, speed, stop(4) + 10)) play(kLeaper, Motion::Cheer);
        } else if (motion(kLeaper) != Motion::Stand) {
            advance(kLeaper, speed, stop(kLeaper));
        }
    }

    void trip(float speed)
    {
        if (motion(kTripper) == Motion::Run) {
            if (advance(kTripper, speed, stop(kTripper) + 30)) play(kTripper, Motion::FallForward);
        } else if (motion(kTripper) == Motion::RiseFromFront) {
            advance(kTripper, speed, stop(kTripper));
        } else if (motion(kTripper) != Motion::Stand && motion(kLeaper) == Motion::Stand) {
            play(kTripper, Motion::RiseFromFront);
        }
    }
};

// Three members dash into each other and knock the hero over; the fourth strolls in.
class DirectionPattern2 : public BaseDirection
{
public:
    explicit DirectionPattern2(CharacterStage& stage) : BaseDirection(stage)
    {
        shift(2, 60);
        shift(3, 120);
        shift(kStroller, -160);
        play(kStroller, Motion::Walk);
    }

    void proc() override
    {
        ++_frame;
        const float speed = 2 * trotSpeed();
        if (motion(1) == Motion::Run) {
            if (advance(0, speed, stop(1))) play(0, Motion::Stand);
        } else if (advance(0, speed, stop(0))) {
            play(0, Motion::FallForward);
        }
        dash(1, speed, 20, 91);
        dash(2, 1.2f * speed, 0, 86);
        dash(3, 1.5f * speed, 0, 81);
        if (motion(kStroller) == Motion::Walk && advance(kStroller, 0.2f * speed, stop(kStroller)))
            play(kStroller, Motion::Stand);
    }

    void skip() override
    {
        placeOnStop(0);
        play(0, Motion::FallForward);
        standFrom(1);
    }

    bool checkEnded() const override { return motion(0) == Motion::FallForward && allStandFrom(1); }

private:
    static constexpr int kStroller = 4;

    // Falls `early` points before its stop, slides there, and rises from the frame `riseAt` on.
    void dash(int walker, float speed, float early, int riseAt)
    {
        if (motion(walker) == Motion::Stand) return;
        if (motion(walker) != Motion::Run) {
            advance(walker, speed, stop(walker));
        } else if (advance(walker, speed, stop(walker) + early)) {
            play(walker, Motion::FallForward);
        }
        if (_frame >= riseAt) play(walker, Motion::RiseFromFront);
    }

    int _frame = 0;
};

}  // namespace

std::unique_ptr<BaseDirection> BaseDirection::create(CharacterStage& stage, int pattern)
{
    if (pattern == 1) return std::make_unique<DirectionPattern1>(stage);
    if (pattern == 2) return std::make_unique<DirectionPattern2>(stage);
    return std::make_unique<DirectionNormal>(stage);
}

BaseDirection::BaseDirection(CharacterStage& stage)
{
    const auto addWalker = [&](unsigned id, int slot, unsigned weapon) {
        const Vec start{windowWidth() / 2 + kWalkerDistance * static_cast<float>(slot), 0};
        Character* const walker = stage.addCharacter(
            {.id = id, .slot = slot, .at = start, .z = 1, .facesLeft = true, .weapon = weapon});
        walker->changeMotion(Motion::Run, true);
        _walkers.emplace_back(walker);
    };
    addWalker(Cast::kHero, 0, 0);
    const UserData& user = UserData::getInstance();
    int slot = 0;
    for (const unsigned content : user.parties.data().row()) {
        const _UserMonsterData& monster = user.monsters.find(memberIn(content));
        ++slot;
        if (monster.monsterId != 0) addWalker(shownMonster(monster), slot, weaponImage(monster));
    }
}

void BaseDirection::skip()
{
    standFrom(0);
}

bool BaseDirection::checkEnded() const
{
    return allStandFrom(0);
}

// --- Single walkers

float BaseDirection::stop(int walker)
{
    return -windowWidth() / 2 + kWalkerDistance * static_cast<float>(walker);
}

Character* BaseDirection::find(int walker) const
{
    return walker < count() ? _walkers[static_cast<std::size_t>(walker)].get() : nullptr;
}

int BaseDirection::motion(int walker) const
{
    return find(walker) ? find(walker)->motion() : kAbsent;
}

void BaseDirection::play(int walker, int next)
{
    if (find(walker) && motion(walker) != next)
        find(walker)->changeMotion(next, next == Motion::Stand || next == Motion::Walk);
}

void BaseDirection::shift(int walker, float way)
{
    if (Character* const character = find(walker))
        character->setPosition(character->position() + Vec{way, 0});
}

bool BaseDirection::advance(int walker, float speed, float limit)
{
    Character* const character = find(walker);
    if (!character) return false;
    const auto [x, y] = character->position();
    character->setPosition(std::max(x - speed, limit), y);
    return x - speed <= limit;
}

void BaseDirection::runToStop(int walker, float speed, int arrivalMotion)
{
    if (motion(walker) == Motion::Run && advance(walker, speed, stop(walker)))
        play(walker, arrivalMotion);
}

void BaseDirection::standFrom(int first)
{
    for (int walker = first; walker < count(); ++walker) {
        placeOnStop(walker);
        play(walker, Motion::Stand);
    }
}

bool BaseDirection::allStandFrom(int first) const
{
    for (int walker = first; walker < count(); ++walker) {
        if (motion(walker) != Motion::Stand) return false;
    }
    return true;
}

void BaseDirection::placeOnStop(int walker)
{
    if (Character* const character = find(walker))
        character->setPosition(stop(walker), character->position().y);
}
