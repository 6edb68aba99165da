// Chapter 2: the tailor Ribbon is carried off, and brought home.

#include "Classes/Story/Acts.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/GameData/Places.h"

using CPPMyStd::randInt;
using namespace engine;
using namespace Motion;

namespace story {

namespace {

// A player who has reached chapter 2 needs no opening at the next launch.
void clearStartupFlags(Show&)
{
    DatFileUtil::writeStartupData({0, 0});
}

// Loops one of the motions, chosen at random.
Manner loopsOneOf(std::vector<int> motions)
{
    // The list is copied into the returned manner, which runs after this call has ended. The draw
    // is made inside the manner, so two characters given the same manner can end up with different
    // motions.
    return [=](Show&, Character& character) {
        // The list must hold at least one motion. With three motions the index is drawn between 0
        // and 2, while an empty list would give an upper bound of -1 and no element to read. The
        // cast comes before the subtraction to keep it signed.
        character.changeMotion(motions[randInt(0, static_cast<int>(motions.size()) - 1)], true);
    };
}

// Loops two motions in turn. The first lasts `frames`; `nextFrames` draws each later time.
Manner alternates(int first, int second, int frames, int (*nextFrames)())
{
    // `nextFrames` is a plain function pointer, so a caller can pass a lambda only if it captures
    // nothing.
    return [=](Show& show, Character& character) {
        character.changeMotion(first, true);
        // The countdown and the current side live inside the callback, so each character given
        // this manner keeps its own rhythm. The character itself is held by reference and has to
        // exist for as long as the callback runs.
        show.everyFrame([=, &character, left = frames, isFirst = true]() mutable {
            // With `frames` at 33, the first 32 calls return here and the 33rd switches the
            // motion. A drawn length of 1 or less would switch again on the very next frame.
            if (--left > 0) return;
            // The new length belongs to whichever motion starts now, so after the opening stretch
            // both motions take their time from `nextFrames`.
            left = nextFrames();
            isFirst = !isFirst;
            character.changeMotion(isFirst ? first : second, true);
        });
    };
}

// Walks `way` points and back, and turns at the bounds of one of kLanes.
Manner standsGuard(int lane, float way, float seconds)
{
    // `lane` is used as an index into kLanes without a check; episode2of4 passes 0 to 5. A
    // negative `way` sets off to the left, as for the guard in lane 3, who faces left and is given
    // -100.
    return all({loops(Walk), sways(way, seconds), turnsAt(kLanes[lane], Turn::Animated)});
}

// --- Episode2of5

// Three more runners come from behind and overtake the party.
void changeAnime(Show& show)
{
    // The three start 20 points apart and cover the same 400 points in two seconds, so they keep
    // their spacing: -260, -240 and -220 become 140, 160 and 180. That puts them ahead of the
    // hero, who stays at -65.
    const Manner runs = goes(Run, 400, 2);
    // Slots 80, 96 and 112 go on from the party's 0 to 64 in episode2of5, so no runner there
    // shares a slot with the newcomers.
    show.enter({472, 80, Right, 5, {-260, -11}, runs});
    show.enter({472, 96, Right, 6, {-240, -11}, runs});
    show.enter({472, 112, Right, 7, {-220, -11}, runs});
}

// --- Epilogue2

// The hero and the tailor talk, until one of them leaps up and the other falls silent.
void talkAndStartle(Show& show)
{
    // Slot 309 is where epilogue2 places the tailor, so the two numbers must change together. Both
    // characters are captured by reference and must stay on stage while the callback runs. They
    // begin in Ready, so the countdown of 50 starts with nobody standing.
    show.everyFrame([&hero = show[kHeroSlot], &tailor = show[309], frames = 50]() mutable {
        // The count tells the phases apart: 0 means both are talking, 1 that one has been startled
        // while the other stands silent, and 2 that both have come to rest. At 1 neither branch
        // below acts.
        const int standing = (hero.motion() == Stand) + (tailor.motion() == Stand);
        // The decrement stands on the left of the condition so that it happens on every frame,
        // whatever the motions are. Starting from 50, the 51st call is the first to get below zero
        // and startle someone.
        if (--frames < 0 && standing == 0) {
            // The choice is stored because both lines below need the same answer: one character
            // leaps and the other one stands. Nothing in this callback puts the leaper into Stand,
            // so the talk resumes only once its own motion reads Stand.
            const bool isHerosTurn = isOneIn(2);
            (isHerosTurn ? hero : tailor).changeMotion(RiseFromBack);
            (isHerosTurn ? tailor : hero).changeMotion(Stand, true);
        } else if (standing == 2) {
            // The counter has run below zero by now. Without a fresh value the next startle would
            // follow on the next frame, as soon as both are back in Ready.
            frames = randInt(30, 79);
            hero.changeMotion(Ready, true);
            tailor.changeMotion(Ready, true);
        }
    });
}

// Walks to and fro in the middle of the stage.
void walksUpAndDown(Show& show, Character& character)
{
    constexpr float kSeconds = 2.3f;
    // The height is read once and used for both targets, because moveTo takes absolute positions
    // and would otherwise shift the walker up or down.
    const float y = character.position().y;
    character.changeMotion(Walk, true);
    // From the start at -50 in epilogue2 the first leg covers only 50 points in 2.3 seconds and is
    // half as fast as the later ones, which cover 100.
    character.run(repeatForever(sequence(moveTo(kSeconds, {0, y}), moveTo(kSeconds, {-100, y}))));
    // The bounds lie 2 points inside the ends of the walk at -100 and 0, so they are crossed on
    // every full leg. At about 43 points a second the turn comes roughly 0.05 seconds before the
    // end of the leg.
    turnsAt({-98, -2}, Turn::AtOnce)(show, character);
}

// clang-format off
Script opening2()
{
    // The fields are named here so that `begin` can be set while anything between it and `pages`
    // keeps its default. The other scripts of this chapter have no `begin` and list their fields
    // by position.
    return {.place = place::kOpening2, .stem = "Opening2", .pages = {
        titlePage(),
        {.waits = {S, L, S, S, L, L}, .background = land(1)},
        {.waits = {L, L, S, L}, .background = kCastle, .cast = {
            {kUnarmedSteward, 20, Right, 1, {-60, 10},   cheersAround()},
            {121,             49, Left,  1, {40, 20},    dashes(-30, 1.3f)},
            {241,             39, Right, 1, {-160, -18}, dashes(-60, 1.3f)}}},
        {.waits = {S, S, S, S}, .background = land(103), .cast = {
            {kHero, 0, Right, 4, {-80, 5}, once(FallForward)}}},
    }, .begin = clearStartupFlags};
}

Script episode2of2()
{
    // These are the slots of the hero, the steward and the merchant on the castle page. The list
    // feeds both talkCycle and the manner handed to it, so a changed slot in that cast must be
    // changed here too.
    const std::vector<int> talkers{0, 4096, 768};
    return {place::kEpisode2of2, "Episode2of2", {
        titlePage(),
        {.waits = {S, L}, .background = dungeon(11, kWithFront), .scroll = 1, .cast = {
            {{100001, 101}, 512, Right, 6, {-20, 0},  loops(Walk)},
            {kTailor,       16,  Right, 6, {-60, 0},  loops(Walk)},
            {{100001, 101}, 768, Right, 6, {-100, 0}, loops(Walk)}}},
        {.waits = {L, S}, .background = kCastle, .cast = {
            {kHero,     0,    Right, 4, {-110, -10}},
            {kSteward,  4096, Right, 1, {-60, 20}},
            {kMerchant, 768,  Left,  1, {20, 0}}},
         .acts = {talkCycle(talkers, 27, 81, tell(talkers, loopsOneOf({Ready, Cheer, Fret})))}},
        {.waits = {S, S, S}, .background = dungeon(141, kWithFront), .scroll = 5, .cast = {
            {kHero, 0,  Right, 4, {-90, 17},   loops(Run)},
            {281,   16, Right, 1, {-125, -10}, loops(Run)},
            {301,   32, Right, 1, {-165, 20},  loops(Run)},
            {221,   48, Right, 1, {-205, -5},  loops(Run)}}},
    }};
}

Script episode2of3()
{
    const Manner frets = chatters(loops(Fret));
    // A constant 33 gives an even beat: 33 frames of Nod, 33 of Stand, and so on.
    const Manner nodsOften = alternates(Nod, Stand, 33, [] { return 33; });
    return {place::kEpisode2of3, "Episode2of3", {
        titlePage(),
        {.waits = {S, L, L}, .background = dungeon(21, kWithFront), .cast = {
            {kHero,   0,   Right, 1, {-80, 5},    frets},
            {401,     16,  Right, 0, {-120, -10}, frets},
            {181,     32,  Right, 1, {-140, 30},  frets},
            {521,     48,  Right, 1, {-160, -5},  frets},
            {221,     64,  Right, 1, {-190, -15}, frets},
            {kDragon, 117, Left,  0, {-70, -5}}}},
        {.waits = {L, S, S}, .background = dungeon(11, kWithFront), .cast = {
            {{102601, 211}, 0,  Left,  4, {0, 0}, nodsOften},
            {{100113, 181}, 16, Right, 1, {-90, 15}},
            {{100102, 191}, 32, Right, 1, {-120, -10}},
            {{102231, 121}, 48, Right, 1, {-160, 15}},
            {{102524, 151}, 64, Right, 1, {-190, -10}}}},
        {.waits = {S, L}, .background = dungeon(11), .cast = {
            {{100102, 151}, 16, Right, 1, {-125, 15}, once(FallBack)},
            {{100113, 181}, 32, Right, 1, {-140, 45}, once(FallForward)},
            {141,           48, Right, 1, {-70, 0},   loops(Cheer)},
            {161,           64, Left,  1, {-20, 0},   loops(Despair)},
            {361,           80, Right, 1, {40, 0},    duels()},
            {100102,        96, Left,  1, {90, 0},    duels()}}},
    }};
}

Script episode2of4()
{
    // The fall and the slide start together. The runner in slot 16 uses this after three seconds
    // and goes from -110 to -360 in 0.4 seconds, dropping behind while the others run on.
    const Manner stumbles = all({once(FallForward), does(moveBy(0.4f, {-250, 0}))});
    // Only the hero and the steward talk on the page that uses this list. Slots 200 and 210 share
    // the stage but are left out, and the former lies fallen.
    const std::vector<int> talkers{0, 4096};
    return {place::kEpisode2of4, "Episode2of4", {
        titlePage(),
        {.waits = {S, L, S}, .background = dungeon(171), .scroll = 7, .cast = {
            {kHero, 0,  Right, 4, {-75, 3},    loops(Run)},
            {641,   16, Right, 1, {-110, -15}, all({loops(Run), later(3, stumbles)})},
            {501,   32, Right, 1, {-135, 15},  loops(Run)},
            {541,   48, Right, 1, {-170, -15}, loops(Run)},
            {261,   64, Right, 6, {-195, 18},  loops(Run)}}},
        {.waits = {L, S, L, L}, .background = dungeon(1), .cast = {
            {{102171, 161}, 79,  Right, 5, {-180, -10}, standsGuard(0, 200, 3)},
            {{102171, 161}, 89,  Right, 2, {-135, 10},  standsGuard(1, 200, 1)},
            {{102172, 171}, 99,  Right, 3, {-100, 0},   standsGuard(2, 100, 2)},
            {{102172, 171}, 109, Left,  4, {-40, -3},   standsGuard(3, -100, 1)},
            {{102174, 171}, 119, Left,  0, {0, 20},     standsGuard(4, -30, 3)},
            {{102254, 161}, 129, Left,  1, {35, 15},    standsGuard(5, -200, 2)}}},
        {.waits = {L, S, S, S}, .background = dungeon(126), .cast = {
            {kHero,    0,    Right, 4, {-80, 0}},
            {kSteward, 4096, Left,  1, {-20, 0}},
            {601,      200,  Right, 1, {-110, 5}, once(FallBack)},
            {101,      210,  Left,  1, {30, -10}}},
         .acts = {talkCycle(talkers, 51, 51, tell(talkers, loopsOneOf({Ready, Cheer})))}},
        {.waits = {S, S}, .background = dungeon(116), .cast = {
            {161,           309, Right, 1, {-100, 0}},
            {{102254, 161}, 319, Left,  1, {0, 0}}}},
        {.waits = {S, S}, .textOnly = true, .background = kCastle},
    }};
}

Script episode2of5()
{
    // The dragon stands for 52 frames first. After that every stretch, roaring or standing, gets
    // its own drawn length, so the roars come at uneven intervals.
    const Manner roarsOften = alternates(Stand, kDragonRoars, 52, [] { return randInt(51, 150); });
    // On the first page changeAnime is started after three seconds, when the party of five is
    // already running, and adds its own three runners to this cast.
    return {place::kEpisode2of5, "Episode2of5", {
        titlePage(),
        {.waits = {S, S, L}, .background = dungeon(161), .scroll = 7, .cast = {
            {kHero, 0,  Right, 4,  {-65, 10},   loops(Run)},
            {461,   16, Right, 10, {-105, -15}, loops(Run)},
            {471,   32, Right, 1,  {-135, 30},  loops(Run)},
            {481,   48, Right, 10, {-170, -13}, loops(Run)},
            {491,   64, Right, 1,  {-200, 30},  loops(Run)}},
         .acts = {after(3, changeAnime)}},
        {.waits = {S, L, L}, .background = dungeon(151), .cast = {
            {kDragon,       134, Right, 1, {-220, -5}, roarsOften},
            {{100471, 111}, 128, Right, 1, {0, 0},     duels()},
            {{100711, 121}, 144, Left,  1, {50, 0},    duels()}}},
        {.waits = {L, L, S, L}, .background = dungeon(21), .cast = {
            {{101154, 151}, 109, Left,  1, {60, 10}},
            {kTailor,       119, Right, 1, {-40, 17}, once(FallForward)},
            {{101144, 141}, 129, Left,  1, {-65, 20}},
            {{101012, 111}, 149, Left,  1, {-140, 5}},
            {{101144, 151}, 139, Left,  1, {-95, -5}}}},
        {.waits = {S, S, S}, .textOnly = true, .background = kCastle},
    }};
}

Script epilogue2()
{
    // The last page names slot 400 in `keeps`, which is the steward from the page before. He is
    // cast only there, so his slot number has to be the same in both places.
    return {place::kEpilogue2, "Epilogue2", {
        titlePage(),
        {.waits = {S, L, L, L}, .background = kCastle,
         .cast = celebratingCrowd({121, 141, 161, 331, 341, 621})},
        {.waits = {L, L}, .background = land(103), .cast = {
            {kHero,   0,   Right, 4, {-85, 0}, loops(Ready)},
            {kTailor, 309, Left,  4, {-35, 0}, loops(Ready)}},
         .acts = {talkAndStartle}},
        {.waits = {S, L}, .background = land(104), .cast = {
            {kSteward, 400, Right, 1, {-50, 0}, walksUpAndDown}}},
        {.waits = {L, L, S, S}, .textOnly = true, .keeps = {400}},
    }};
}
// clang-format on

}  // namespace

std::vector<Script> chapter2()
{
    // The list follows the order of the story, opening first and epilogue last. Each call builds
    // the scripts anew; what their manners need from the functions above is copied into them,
    // since the local lists and manners are gone once those functions return.
    return {opening2(), episode2of2(), episode2of3(), episode2of4(), episode2of5(), epilogue2()};
}

}  // namespace story
