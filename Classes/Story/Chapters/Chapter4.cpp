// Chapter 4: the priests of the sun summon their giant.
#include <algorithm>
#include <memory>

#include "Classes/Story/Acts.h"
#include "GameLibs/Common/Summon/SummonLight.h"
#include "GameLibs/GameData/Places.h"

using namespace engine;
using namespace Motion;

namespace story {

namespace {

// Turns about and runs 400 points off the stage.
void runsAway(Show& show, Character& character)
{
    character.turn(false);
    goes(Run, character.facesLeft() ? -400 : 400, 2)(show, character);
}

// Comes 400 points in from the right, and goes on with `then`.
Manner comesIn(int motion, float seconds, Manner then)
{
    return all({goes(motion, -400, seconds), later(seconds, std::move(then))});
}

// --- Episode4of4

void characterSpin(Show&, Character& character)
{
    character.changeMotion(FallForward);
    character.setPosition(character.position() - Vec{0, 5});
}

// --- Episode4of5

// Sets the magic circle up. Its light rises with the second message.
void summonInit(Show& show)
{
    constexpr int kPillarFrame = 37;
    const auto light = std::make_shared<SummonLight>(show.stage(), SummonLight::Rainbow);
    FrameTimeline timeline;
    timeline.add(light->rise(kPillarFrame, kPillarFrame));
    const auto summonAnimation = [&show, timeline]() mutable {
        if (show.message() >= 2) timeline.step();
    };
    const auto summonRemove = [light] { light->remove(); };
    show.everyFrame(summonAnimation);
    show.onPageEnd(summonRemove);
}

// With the third message the stage goes dark.
void darken(Show& show)
{
    constexpr Size kSize{W, 148};
    constexpr int kZ = 10000;
    constexpr int kOpacityStep = 2;
    const auto darkness = make<ColorLayer>(kBlack, 0, kSize);
    darkness->setPosition(-kSize.width / 2, -kSize.height / 2);
    show.stage().add(darkness, kZ);
    show.everyFrame([&show, darkness, opacity = 0]() mutable {
        if (show.message() < 3) return;
        darkness->setOpacity(static_cast<std::uint8_t>(opacity));
        opacity = std::min(opacity + kOpacityStep, 255);
    });
    show.onPageEnd([darkness] { darkness->removeFromParent(); });
}

// --- Epilogue4

// The giant comes into view. It has begun its motion on the page before, outside the stage.
void standAtEdge(Show&, Character& giant)
{
    giant.setCharacterPosition({-340, giant.position().y});
}

// With the last message the merchant, once she has arrived, looks back.
void looksBack(Show& show, Character& merchant)
{
    // Her walk ends at -80, give or take the rounding of its steps.
    show.when([&] { return show.message() == 4 && merchant.position().x < -79.9f; },
              [&merchant] { merchant.setDirection(false); });
}

// clang-format off
Script opening4()
{
    const Manner ardyJump = later(0.7f, loops(Cheer));
    return {place::kOpening4, "Opening4", {
        titlePage(),
        {.waits = {L, L, S}, .background = kCastle, .cast = {
            {kHero,    0,    Right, 4, {-60, 10}, ardyJump},
            {kSteward, 5101, Left,  2, {0, 10},   loops(Cheer)},
            {731,      5102, Right, 4, {-180, 0}},
            {281,      5103, Left,  6, {60, -10}},
            {141,      5104, Right, 8, {-120, 0}}}},
        {.waits = {S, L, S, S, L}, .background = land(4)},
        {.waits = {S, S, S, S}, .background = land(100), .cast = {
            {kHero, 0,    Right, 4, {-60, 10}, loops(Cheer)},
            {161,   5301, Right, 2, {30, 20},  dashes(-60, 1.8f)},
            {751,   5302, Left,  4, {-160, 0}, dashes(-30, 1.5f)},
            {181,   5303, Right, 6, {100, 15}, dashes(-40, 1.7f)},
            {1214,  5304, Left,  8, {-30, 5},  dashes(-20, 1.4f)}}},
    }};
}

Script episode4of2()
{
    const Manner parts = atMessage(2, runsAway);
    return {place::kEpisode4of2, "Episode4of2", {
        // These three fall outside the stage, and lie on it when the curtain opens.
        {.waits = {S}, .textOnly = true, .cast = {
            {911,  5001, Right, 2, {-520, 10}, once(FallBack)},
            {1801, 5002, Right, 4, {-540, 20}, once(FallForward)},
            {891,  5003, Right, 6, {-440, 0},  once(FallBack)}}},
        {.waits = {S, L}, .background = dungeon(11), .keeps = {5001, 5002, 5003}, .cast = {
            {105344, 6101, Left, 1, {0, 0}},
            {105321, 6102, Left, 3, {40, -20}}},
         .acts = {tell({5001}, placedAt(-120)), tell({5002}, placedAt(-140)),
                  tell({5003}, placedAt(-40))}},
        {.waits = {L, S}, .background = dungeon(1, kWithFront), .cast = {
            {kHero, 0,    Right, 4, {-100, 0}, cheersNowAndThen()},
            {221,   5201, Left,  2, {-20, 0},  once(Despair)}}},
        {.waits = {S, S}, .background = dungeon(236, kWithFront), .cast = {
            {106101, 6301, Right, 1, {-150, -10}, parts},
            {106102, 6302, Right, 3, {-110, 20},  parts},
            {105344, 6303, Left,  5, {-10, 20},   parts},
            {105321, 6304, Left,  7, {30, -10},   parts}}},
    }};
}

Script episode4of3()
{
    const Manner ardyJump = later(1, once(Cheer));
    const Manner leads = all({ardyJump, later(4, runsAway)});
    const Manner characterRun = later(4, goes(Run, -400, 2));
    return {place::kEpisode4of3, "Episode4of3", {
        {.waits = {S}, .textOnly = true, .cast = {
            {105371, 6001, Right, 1, {-500, -10}, once(FallForward)},
            {105371, 6002, Right, 3, {-560, 20},  once(FallForward)},
            {105374, 6003, Right, 5, {-620, 10},  once(FallForward)}}},
        {.waits = {S, L, L}, .background = dungeon(21), .keeps = {6001, 6002, 6003}, .cast = {
            {kHero, 0,    Left, 4, {0, 5},    cheersNowAndThen()},
            {141,   5101, Left, 2, {-50, 20}, cheersNowAndThen()},
            {751,   5102, Left, 4, {40, -5},  cheersNowAndThen()}},
         .acts = {tell({6001}, placedAt(-100)), tell({6002}, placedAt(-160)),
                  tell({6003}, placedAt(-220))}},
        {.waits = {L, S, S}, .background = dungeon(241, kWithFront), .cast = {
            {161,    5201, Right, 1, {-70, 0}},
            {105863, 6201, Right, 1, {-110, 20},  cheersNowAndThen()},
            {105863, 6202, Left,  3, {-10, 20},   cheersNowAndThen()},
            {105864, 6203, Right, 5, {-150, -10}, cheersNowAndThen()},
            {105864, 6204, Left,  7, {30, -10},   cheersNowAndThen()}}},
        {.waits = {S, L, S}, .background = dungeon(11), .cast = {
            {kHero,    0,    Right, 4, {-160, 0},  leads},
            {kSteward, 5301, Left,  1, {-80, -15}, characterRun},
            {141,      5302, Left,  2, {-40, 15},  characterRun},
            {181,      5303, Left,  4, {0, -15},   characterRun},
            {281,      5304, Left,  6, {40, 15},   characterRun}}},
    }};
}

Script episode4of4()
{
    const Manner characterStop = once(Stand);
    const Manner characterTurn = all({characterStop, reverses()});
    return {place::kEpisode4of4, "Episode4of4", {
        {.waits = {L}, .background = kCastle, .cast = {
            {105624, 6001, Right, 1, {-500, 10}, once(FallForward)}}},
        {.waits = {L, S, S}, .background = land(21), .keeps = {6001}, .cast = {
            {kHero,  0,    Left,  4, {0, 20}},
            {221,    5101, Left,  2, {40, -15}},
            {105525, 5102, Right, 4, {-120, 20}},
            {105524, 5103, Right, 6, {-180, 0}}},
         .acts = {tell({6001}, placedAt(-100))}},
        {.waits = {L, S, L}, .background = dungeon(211, kWithFront), .cast = {
            {911,    5201, Left, 4, {300, 10}, comesIn(Walk, 4, characterTurn)},
            {1801,   5202, Left, 2, {380, 10}, comesIn(Walk, 3.9f, characterSpin)},
            {106101, 6201, Left, 1, {220, 10}, comesIn(Walk, 4, characterStop)},
            {106102, 6202, Left, 3, {460, 10}, comesIn(Walk, 4, characterStop)}}},
        {.waits = {S, S, S, S}, .background = dungeon(151, kWithFront), .cast = {
            {181,    5301, Right, 2, {-80, 0},    loops(Ready)},
            {1531,   5302, Right, 4, {-160, -10}, loops(Ready)},
            {643,    5303, Right, 6, {-120, 10},  loops(Ready)},
            {105524, 5304, Right, 8, {-200, 0}},
            {105892, 6301, Left,  1, {-20, 0},    loops(Ready)},
            {105891, 6302, Left,  3, {20, 10},    loops(Ready)},
            {105894, 6303, Left,  5, {60, -10},   loops(Ready)}}},
    }};
}

Script episode4of5()
{
    const Manner flees = atMessage(3, runsAway);
    return {.place = place::kEpisode4of5, .stem = "Episode4of5", .pages = {
        titlePage(),
        {.waits = {S, L}, .background = dungeon(251), .cast = {
            {kHero, 0,    Left,  4, {0, 10}},
            {161,   5101, Left,  2, {40, -10}},
            {221,   5102, Right, 4, {-140, 0}, cheersNowAndThen()},
            {1801,  5103, Left,  6, {-80, 0},  cheersNowAndThen()}}},
        {.waits = {S, L, L}, .background = dungeon(261), .cast = {
            {106101, 6201, Right, 1, {-160, 0}},
            {106102, 6202, Left,  3, {-20, 0}},
            {106104, 6203, Right, 5, {-100, 20}},
            {106184, 6204, Left,  7, {40, 0}}}},
        {.waits = {L, L}, .background = dungeon(151), .scroll = -7, .cast = {
            {kHero,    0,    Left, 4, {-160, 10},  loops(Run)},
            {221,      5301, Left, 2, {-100, -10}, loops(Run)},
            {kSteward, 5302, Left, 4, {-40, 10},   loops(Run)},
            {141,      5303, Left, 6, {20, -10},   loops(Run)},
            {105525,   5304, Left, 8, {80, 0},     loops(Run)}}},
        {.waits = {S, S, L}, .background = dungeon(261), .cast = {
            {106206, 6401, Left,  0, {-400, -8}, atMessage(3, placedAt(-120))},
            {106205, 6402, Right, 3, {-160, 10}, flees},
            {106204, 6403, Right, 5, {-180, -5}, flees},
            {106203, 6404, Left,  1, {60, -20},  flees}},
         .acts = {summonInit, darken}},
    }, .endsBehindCurtain = true};
}

Script epilogue4()
{
    constexpr int kGiantSinks = 7;
    const Manner characterStop = loops(Stand);
    const Manner hurriesIn = all({loops(Run), later(4, comesIn(Run, 2, characterStop))});
    return {place::kEpilogue4, "Epilogue4", {
        titlePage(),
        {.waits = {S, L, L, L}, .background = kCastle, .cast = {
            {kHero,  0,    Right, 4, {-180, -10}, patrols(0)},
            {751,    5101, Right, 2, {-135, 10},  patrols(1)},
            {911,    5102, Right, 4, {-100, 0},   patrols(2)},
            {1881,   5103, Left,  6, {-40, -3},   patrols(3)},
            {221,    5104, Left,  8, {0, 20},     patrols(4)},
            {106206, 6201, Right, 1, {-860, 80},  once(kGiantSinks)}}},
        {.waits = {L, L, S}, .background = land(261), .keeps = {6201}, .cast = {
            {kHero,           0,    Left, 4, {-20, 0}},
            {kUnarmedSteward, 5201, Left, 2, {40, -20}},
            {105525,          5202, Left, 4, {80, 0}}},
         .acts = {tell({6201}, standAtEdge)}},
        {.waits = {S, L, L, L}, .background = kCastle, .cast = {
            {kUnarmedSteward, 5301, Left, 2, {400, 0}, hurriesIn},
            {kMerchant,       5302, Left, 4, {320, 0}, all({comesIn(Walk, 4, characterStop), looksBack})}}},
        {.waits = {L, L, S, S}, .textOnly = true, .background = kCastle},
    }};
}
// clang-format on

}  // namespace

std::vector<Script> chapter4()
{
    return {opening4(), episode4of2(), episode4of3(), episode4of4(), episode4of5(), epilogue4()};
}

}  // namespace story
