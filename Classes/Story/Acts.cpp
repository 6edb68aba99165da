/*
 * Builds the closures that a story page is made of: a manner acts on one character, an act on the
 * whole show. Calling a factory only stores its parameters; the stage is touched when the page
 * runs the closure. Behaviour that lasts is registered then, through everyFrame(), after() or
 * when(), and those callbacks refer to the show and the character without owning them, so both
 * must outlive the callbacks. Counters live inside each registered callback, which lets one manner
 * serve several characters at once.
 */
#include "Classes/Story/Acts.h"

#include <utility>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Widgets/ScreenTools.h"

using CPPMyStd::randInt;
using namespace engine;

namespace story {

namespace {

constexpr float kDuelWay = 30;  // points

// The goals lie 10 points outside the bounds, so a runner crosses a bound before its leg ends and
// turnsAt() notices. With goals on or inside the bounds it would never turn, and would run back
// facing the wrong way.
constexpr Bounds kDashGoals{-260, 130};
constexpr Bounds kDashBounds{-250, 120};

constexpr float kLegSeconds = 1.8f;
constexpr float kOvershoot = 5;  // of a patrol's goal beyond its bound
// The goals of each lane's patrol, until the patrol first stops.
constexpr Bounds kLaneGoals[] = {{-170, 5},   {-130, 58}, {-100, 0},
                                 {-140, -45}, {-33, 3},   {-135, 25}};

// Tests only the bound ahead. At x -252 with bounds -250 and 120, a character that faces left has
// passed; once it faces right it has not, so it isn't turned again while still outside.
bool hasPassed(const Character& character, Bounds bounds)
{
    const float x = character.position().x;
    return character.facesLeft() ? x < bounds.left : x > bounds.right;
}

// Moves between the goals for ever, first to the goal that the character faces.
void shuttle(Character& character, Bounds goals, float y, float seconds)
{
    // A leg takes the same time whatever its length, so the first one may be slower: 50 points in
    // 1.8 seconds are about 28 a second, a full lane of 175 points about 97.
    const Action left = moveTo(seconds, {goals.left, y});
    const Action right = moveTo(seconds, {goals.right, y});
    character.run(
        repeatForever(character.facesLeft() ? sequence(left, right) : sequence(right, left)));
}

void walkLane(Character& character, Bounds goals)
{
    character.changeMotion(Motion::Walk, true);
    shuttle(character, goals, character.position().y, kLegSeconds);
}

// Sends a patrol that has stopped at one bound back to the other.
void restartMove(Character& character, Bounds bounds)
{
    // The turn has to come first, because shuttle() chooses its first goal by the direction that
    // the character faces.
    character.turn(true);
    walkLane(character, {bounds.left - kOvershoot, bounds.right + kOvershoot});
}

Manner patrolsAndCheers(int lane)
{
    return [lane](Show& show, Character& character) {
        walkLane(character, kLaneGoals[lane]);
        show.everyFrame([bounds = kLanes[lane], &character] {
            if (character.motion() == Motion::Stand) return restartMove(character, bounds);
            // A cheering character still stands beyond its bound. Without the test for Cheer, the
            // draw below would be repeated in every frame of the cheer.
            if (character.motion() == Motion::Cheer || !hasPassed(character, bounds)) return;
            if (!isOneIn(3)) return character.turn(true);
            // Ends the endless shuttle. Otherwise the character would slide on while it cheers,
            // and restartMove() would add a second shuttle to the first.
            character.stopAction();
            character.changeMotion(Motion::Cheer);
        });
    };
}

}  // namespace

// --- Manners

Manner all(std::vector<Manner> manners)
{
    // The manners run in list order within one call, not one after the other in time, so a later
    // one can override what an earlier one has set.
    return [manners = std::move(manners)](Show& show, Character& character) {
        for (const Manner& manner : manners) {
            manner(show, character);
        }
    };
}

Manner loops(int motion)
{
    return [motion](Show&, Character& character) { character.changeMotion(motion, true); };
}

Manner once(int motion)
{
    return [motion](Show&, Character& character) { character.changeMotion(motion); };
}

Manner does(Action action)
{
    return [action = std::move(action)](Show&, Character& character) { character.run(action); };
}

Manner goes(int motion, float way, float seconds)
{
    return all({loops(motion), does(moveBy(seconds, {way, 0}))});
}

Manner later(float seconds, Manner manner)
{
    return [=](Show& show, Character& character) {
        show.after(seconds, [manner, &show, &character] { manner(show, character); });
    };
}

Manner atMessage(int index, Manner manner)
{
    return [=](Show& show, Character& character) {
        show.when([&show, index] { return show.message() == index; },
                  [manner, &show, &character] { manner(show, character); });
    };
}

Manner withScroll()
{
    return [](Show&, Character& character) { character.moveWithScroll = true; };
}

Manner reverses()
{
    return [](Show&, Character& character) { character.turn(false); };
}

Manner placedAt(float x)
{
    return [x](Show&, Character& character) { character.setPosition(x, character.position().y); };
}

Manner idles()
{
    return [](Show&, Character& character) { character.runRandActionWithoutMove(); };
}

Manner roams()
{
    return [](Show&, Character& character) { character.runRandAction(); };
}

Manner strolls()
{
    return [](Show&, Character& character) { character.runRandWalking(); };
}

Manner every(int frames, int motion)
{
    return [=](Show& show, Character& character) {
        // The count goes up before the test, so with 30 frames the motion plays on frames 30, 60
        // and 90, not at once. `frames` is a divisor and must not be 0.
        show.everyFrame([frames, motion, &character, frame = 0]() mutable {
            if (++frame % frames == 0) character.changeMotion(motion);
        });
    };
}

Manner cheersOften()
{
    // The limits are in tenths of a second.
    return [](Show&, Character& character) {
        character.intervalRepeatMotionRand(Motion::Cheer, 15, 30);
    };
}

Manner cheersNowAndThen()
{
    return [](Show& show, Character& character) {
        show.everyFrame([&character] {
            if (character.motion() != Motion::Cheer && isOneIn(50))
                character.changeMotion(Motion::Cheer);
        });
    };
}

Manner cheersAround()
{
    return [](Show& show, Character& character) {
        character.changeMotion(Motion::Cheer);
        show.everyFrame([&character] {
            if (character.motion() != Motion::Stand) return;
            character.changeMotion(Motion::Cheer);
            character.turn(false);
        });
    };
}

Manner chatters(Manner talk)
{
    return [talk = std::move(talk)](Show& show, Character& character) {
        const auto drawFrames = [] { return randInt(30, 129); };
        // Nothing changes until the first count runs out, and then the talk comes first. A draw of
        // 30 lets 30 frames pass and switches on the next. `talk` is run anew at each switch, so
        // it should only set a motion: a callback registered by it would pile up.
        show.everyFrame([=, &show, &character, frames = drawFrames(), talks = false]() mutable {
            if (--frames >= 0) return;
            frames = drawFrames();
            talks = !talks;
            (talks ? talk : loops(Motion::Stand))(show, character);
        });
    };
}

Manner sways(float way, float seconds)
{
    return does(swingForever(seconds, {way, 0}));
}

Manner duels()
{
    // The delay equals the length of the strike's move, so the sway starts from where that move
    // ended and swings back over the same 30 points.
    return all({goes(Motion::Strike, -kDuelWay, 1), later(1, sways(kDuelWay, 1))});
}

// --- Patrols

Manner turnsAt(Bounds bounds, Turn turn)
{
    return [=](Show& show, Character& character) {
        show.everyFrame([bounds, turn, &character] {
            if (hasPassed(character, bounds)) character.turn(turn == Turn::Animated);
        });
    };
}

Manner dashes(float y, float seconds)
{
    const Manner runs = [=](Show&, Character& character) {
        shuttle(character, kDashGoals, y, seconds);
    };
    return all({loops(Motion::Run), runs, turnsAt(kDashBounds, Turn::AtOnce)});
}

Manner patrols(int lane)
{
    const Manner walks = [=](Show&, Character& character) {
        walkLane(character, kLaneGoals[lane]);
    };
    return all({walks, turnsAt(kLanes[lane], Turn::Animated)});
}

std::vector<Role> celebratingCrowd(const std::array<unsigned, std::size(kLanes)>& ids)
{
    // clang-format off
    return {{ids[0], 79,  Right, 5, {-180, -10}, patrolsAndCheers(0)},
            {ids[1], 89,  Right, 2, {-135, 10},  patrolsAndCheers(1)},
            {ids[2], 99,  Right, 3, {-100, 0},   patrolsAndCheers(2)},
            {ids[3], 109, Left,  4, {-40, -3},   patrolsAndCheers(3)},
            {ids[4], 119, Left,  0, {0, 20},     patrolsAndCheers(4)},
            {ids[5], 129, Left,  1, {35, 15},    patrolsAndCheers(5)}};
    // clang-format on
}

// --- Acts

Act tell(std::vector<int> slots, Manner manner)
{
    return [slots = std::move(slots), manner = std::move(manner)](Show& show) {
        // The slots are looked up when the act runs, so the characters must have entered by then.
        for (const int slot : slots) {
            manner(show, show[slot]);
        }
    };
}

Act after(float seconds, Act act)
{
    return [=](Show& show) { show.after(seconds, [act, &show] { act(show); }); };
}

Act zoom(float step)
{
    return [step](Show& show) {
        // The scale is counted here from 1 and not read from the stage, so two zooms on one page
        // would overwrite each other.
        show.everyFrame(
            [step, &show, scale = 1.0f]() mutable { show.stage().setBgScale(scale += step); });
    };
}

Act talkCycle(std::vector<int> slots, int standingFrames, int talkingFrames, Act talk)
{
    const Act stand = tell(std::move(slots), loops(Motion::Stand));
    return [=](Show& show) {
        show.everyFrame([=, &show, frames = standingFrames, talks = false]() mutable {
            // The frame that switches also counts, so a phase lasts exactly its number of frames.
            // Both numbers must be at least 1: a phase of 0 would take the count to -1, past the
            // only value that switches.
            if (frames == 0) {
                talks = !talks;
                frames = talks ? talkingFrames : standingFrames;
                (talks ? talk : stand)(show);
            }
            --frames;
        });
    };
}

// --- For acts of a page's own

void shift(Character& character, float way)
{
    character.setPosition(character.position() + Vec{way, 0});
}

void advance(Character& character, float way)
{
    shift(character, character.facesLeft() ? -way : way);
}

bool isOneIn(int cases)
{
    return randInt(1, cases) == 1;
}

}  // namespace story
