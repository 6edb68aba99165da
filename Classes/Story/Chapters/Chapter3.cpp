// Chapter 3: the night that never ends, and the duel with the hero who keeps it.
#include "Classes/Story/Acts.h"
#include "GameLibs/GameData/Places.h"

using namespace engine;
using namespace Motion;

namespace story {

namespace {

constexpr int kCombo = 26;  // a motion: several blows in a row

Manner faces(Facing facing)
{
    // setDirection takes a flag that is true for left, so any facing other than Left is passed as
    // false.
    return [facing](Show&, Character& character) { character.setDirection(facing == Left); };
}

// --- Opening3

// The hero runs after the steward a second after the steward has left the stage.
void catchUp(Show& show)
{
    // In opening3 the steward in slot 20 starts at 40 and walks 300 points to the left, ending at
    // -260. The limit of -250 is passed only shortly before he stops; a walk shorter than 290
    // points would never bring the hero after him.
    show.when([&steward = show[20]] { return steward.position().x < -250; },
              [&show] { later(1, goes(Run, -400, 2))(show, show[kHeroSlot]); });
}

// --- Episode3of2

constexpr float kRunningScroll = 7;

// Undoes what spinCharacter did, and so has to name the same three slots and restore the scroll
// speed the page began with. It schedules nothing further, which means the stumble happens once on
// the page.
void standUpCharacter(Show& show)
{
    tell({512, 592, 768}, all({faces(Right), loops(Run)}))(show);
    show.stage().setBgScrollFlg(kRunningScroll);
}

// The last runner falls, and the others look back.
void spinCharacter(Show& show)
{
    // Slot 512 is the rearmost runner, at -150, with the others at -60 and 40. That is why those
    // two must face left to look back at the fallen one.
    show[512].changeMotion(FallForward);
    tell({592, 768}, all({faces(Left), once(Stand)}))(show);
    // The runners loop their motion in place and the moving background makes them seem to advance.
    // It has to stop together with them, or they would glide along while standing.
    show.stage().setBgScrollFlg(0);
    // With the start after three seconds in episode3of2, the halt lasts from 3 to 4.5 seconds into
    // the page.
    after(1.5f, standUpCharacter)(show);
}

// --- Episode3of5

// After two seconds the character charges `way` points, and a second later trades blows for ever.
Manner monsterCrash(float way, float seconds, float firstBlow)
{
    // The sign of `firstBlow` sets the direction of the first swing. Episode3of5 gives 30 to the
    // four outer fighters and -30 to the four inner ones, so the two groups swing against each
    // other.
    const Manner monsterPokaPoka = sways(firstBlow, 0.5f);
    // Both parts inside `all` count from the same moment: the charge starts at 2 seconds and the
    // blows at 3. `seconds` should therefore stay below 1, or the swaying would begin during the
    // charge. A fighter at -200 with 90 points in 0.5 seconds reaches -110 at 2.5 seconds and
    // waits there until 3.
    return later(2, all({goes(Strike, way, seconds), later(1, monsterPokaPoka)}));
}

// --- Episode3of6

void dragonRunner(Show& show)
{
    // The dragon only loops its walk and stays where it is. The scrolling background and the
    // strollers' slide to the left make it appear to pass them.
    show.stage().setBgScrollFlg(5);
    // The strollers start between -100 and 40 in episode3of6, so 400 points to the left take them
    // well beyond the dragon, which stopped near -250.
    tell({11, 12, 13, 14}, does(moveBy(1.5f, {-400, 0})))(show);
    show[80].changeMotion(Walk, true);
}

// The dragon roars at four strollers, and walks on past them.
void dragonEntry(Show& show)
{
    // The strollers are stopped before they are turned and set fretting, so that a stroll under
    // way does not carry them on. They face left because the dragon comes from that side.
    const Manner halts = [](Show&, Character& character) { character.stopAction(); };
    tell({11, 12, 13, 14}, all({halts, faces(Left), loops(Fret)}))(show);
    show[80].changeMotion(kDragonRoars);
    // The roar gets 1.5 seconds before dragonRunner replaces it with the walk.
    after(1.5f, dragonRunner)(show);
}

constexpr int kRivalSlot = 600;

// From the third message on, hero and rival rush at each other, and the stage turns white.
void ardyVarsus(Show& show)
{
    // The lambdas run after this function has returned, so `clash` takes its own copy of
    // `battleFlash`, while the show is held by reference and has to outlive them both.
    const auto battleFlash = [&show] { show.stage().flashPermanence(); };
    // From their places in the cast, the hero goes from -140 to -75 and the rival from 0 to -45,
    // which leaves 30 points between them. Both arrive after 0.15 seconds, so the flash at 0.2
    // seconds comes just after they meet.
    const auto clash = [&show, battleFlash] {
        goes(Run, 65, 0.15f)(show, show[kHeroSlot]);
        goes(Run, -45, 0.15f)(show, show[kRivalSlot]);
        show.evenAfterPage(0.2f, battleFlash);
    };
    // This is set up only four seconds after the bomb, and by then the reader may have moved on.
    // Comparing with >= instead of == lets the clash still start if the third message has already
    // been passed.
    show.when([&show] { return show.message() >= 3; }, clash);
}

// From the second message on the hero throws his bomb.
void ardySpecial(Show& show)
{
    // The item is set before the throwing motion starts, so that the hero has the bomb to throw.
    // The last line starts the next link of the duel, which means that without the throw there is
    // no clash either.
    const auto bomb = [&show] {
        show[kHeroSlot].setThrowItem({.item = Character::Bomb}, 0);
        show[kHeroSlot].changeMotion(HeroThrow);
        after(4, ardyVarsus)(show);
    };
    show.when([&show] { return show.message() >= 2; }, bomb);
}

// The hero dodges the first blow.
void ardyEscape(Show& show)
{
    // First link of a chain in which each step starts the next. The dodge comes two seconds into
    // the page, ardySpecial follows 0.8 seconds later and waits for the second message, and
    // ardyVarsus follows four seconds after the throw.
    show[kHeroSlot].changeMotion(Skid);
    after(0.8f, ardySpecial)(show);
}

// --- Epilogue3

// The fallen giant comes into view. It has fallen on the page before, outside the stage.
void lieAtEdge(Show&, Character& giant)
{
    // Only the position is changed, so the giant keeps the pose its fall left it in. In epilogue3
    // it falls at -860 in slot 410, and the next page keeps that slot and applies this to it.
    giant.setCharacterPosition({-310, -10});
}

// clang-format off
Script opening3()
{
    // On the last page both start facing left, the steward at 40 and the hero behind him at 120.
    // Slot 20 is the one catchUp watches, so it must remain the steward's.
    return {place::kOpening3, "Opening3", {
        titlePage(),
        {.waits = {S, L, S, S, L, L}, .background = land(3)},
        {.waits = {L, L, S}, .background = kCastle, .cast = {
            {kSteward, 20,   Right, 1, {-60, 10}, cheersAround()},
            {771,      0,    Right, 4, {-180, 15}},
            {{731, 1}, 4096, Right, 1, {-120, 0}},
            {751,      4099, Left,  1, {60, 0}},
            {1011,     4098, Left,  1, {0, -10}}}},
        {.waits = {S, S, S, S}, .background = land(100), .cast = {
            {kHero,    0,  Left, 4, {120, 5}},
            {kSteward, 20, Left, 1, {40, 10}, goes(Walk, -300, 5)}},
         .acts = {catchUp}},
    }};
}

Script episode3of2()
{
    // The walker starts at -150 and ends at 150, passing the four idlers, who stand between -90
    // and 50. He sets off at the third message.
    const Manner characterWalk = goes(Walk, 300, 5);
    return {place::kEpisode3of2, "Episode3of2", {
        titlePage(),
        {.waits = {S, L}, .background = dungeon(11, kWithFront), .cast = {
            {103000, 512, Right, 6, {-100, 0}},
            {kHero,  0,   Left,  4, {-50, 0}},
            {221,    768, Left,  6, {0, -5}}}},
        {.waits = {L, S}, .background = dungeon(151, kWithFront), .scroll = kRunningScroll, .cast = {
            {731,      512, Right, 6, {-150, 0}, loops(Run)},
            {281,      592, Right, 6, {-60, 0},  loops(Run)},
            {kSteward, 768, Right, 6, {40, 0},   loops(Run)}},
         .acts = {after(3, spinCharacter)}},
        {.waits = {S, S, S}, .background = dungeon(26, kWithFront), .cast = {
            {1051, 1024, Left,  2, {50, 10},   idles()},
            {341,  1025, Left,  2, {-10, 5},   idles()},
            {641,  1026, Left,  8, {-60, -10}, idles()},
            {1191, 1027, Right, 2, {-90, 5},   idles()},
            {1011, 1028, Right, 6, {-150, 0},  atMessage(3, characterWalk)}}},
    }};
}

Script episode3of3()
{
    // The companions use `once` where the hero, on the same page, gets a looped nod.
    const Manner nods = chatters(once(Nod));
    return {place::kEpisode3of3, "Episode3of3", {
        titlePage(),
        {.waits = {S, L}, .background = dungeon(21, kWithFront), .cast = {
            {kHero,  0,   Right, 1, {-80, 5},    chatters(loops(Nod))},
            {1211,   16,  Right, 0, {-120, -10}, nods},
            {301,    32,  Right, 1, {-140, 30},  nods},
            {161,    48,  Right, 1, {-160, -5},  nods},
            {221,    64,  Right, 1, {-190, -15}, nods},
            {103374, 117, Left,  0, {0, -5}}}},
        {.waits = {L, S, S}, .background = dungeon(101, kWithFront), .scroll = 7, .cast = {
            {kHero, 0,  Right, 4, {-75, 3},    loops(Run)},
            {361,   16, Right, 1, {-110, -15}, loops(Run)},
            {621,   32, Right, 1, {-135, 15},  loops(Run)},
            {771,   48, Right, 1, {-170, -15}, loops(Run)},
            {331,   64, Right, 6, {-195, 18},  loops(Run)}}},
        {.waits = {S, L}, .background = dungeon(11), .cast = {
            {kDragon,  134, Right, 1, {-220, -5}},
            {kSteward, 768, Left,  6, {0, 0}, every(75, Fret)}}},
    }};
}

Script episode3of4()
{
    // The cheer is delayed by exactly the time of the run, and the two values of 1.2 must change
    // together. The newcomers run from 40 and 70 to -60 and -30 and so stop short of the hero, who
    // stands at -110.
    const Manner arrives = all({goes(Run, -100, 1.2f), later(1.2f, once(Cheer))});
    // Both fighters on the last page share this manner, so they start their blows at the same
    // moment, three seconds in.
    const Manner attakCrash = later(3, loops(kCombo));
    return {.place = place::kEpisode3of4, .stem = "Episode3of4", .pages = {
        titlePage(),
        {.waits = {S, L}, .background = dungeon(1), .cast = {
            {kHero, 0,  Right, 4, {-110, 0}},
            {221,   16, Right, 1, {-140, 0}},
            {731,   48, Left,  1, {40, 10},  arrives},
            {281,   32, Left,  1, {70, -10}, arrives}}},
        {.waits = {L, S, L}, .background = dungeon(1), .cast = {
            {{103604, 161}, 16, Right, 10, {50, -15}, strolls()},
            {{103604, 161}, 32, Left,  2,  {10, 20},  strolls()},
            {{103614, 171}, 48, Left,  8,  {-20, 0},  strolls()},
            {{103614, 171}, 64, Left,  4,  {-80, 5},  strolls()},
            {103652,        80, Left,  8,  {-140, 0}, strolls()}}},
        {.waits = {L, S}, .background = dungeon(151), .cast = {
            {461,      200, Right, 4,  {30, 10},    once(FallForward)},
            {481,      210, Left,  10, {10, -10},   roams()},
            {471,      220, Left,  2,  {-65, 10},   roams()},
            {{491, 1}, 230, Left,  2,  {-115, -10}, roams()}}},
        {.waits = {S, S, S}, .background = dungeon(11), .cast = {
            {kHero,      0,   Right, 4, {-190, 0}, loops(Despair)},
            {103654,     200, Left,  4, {60, 0},   loops(Nod)},
            {{471, 161}, 210, Right, 4, {-130, 0}, attakCrash},
            {103652,     220, Left,  4, {0, 0},    attakCrash}}},
    }, .endsBehindCurtain = true};
}

Script episode3of5()
{
    // On the last page the charges bring two lines together. The left side ends between -115 and
    // -75 and the right side between -65 and -25, so the outer fighters need 90 or 95 points and
    // the inner ones only 15.
    return {.place = place::kEpisode3of5, .stem = "Episode3of5", .pages = {
        titlePage(),
        {.waits = {S, S, L}, .background = dungeon(181), .cast = {
            {kHero,   0,  Left,  4,  {-95, 0},    loops(Fret)},
            {221,     16, Right, 10, {-20, 0},    loops(Fret)},
            {kDragon, 32, Left,  1,  {-10, -25},  every(130, kDragonRoars)},
            {kDragon, 48, Right, 1,  {-280, -15}, every(130, kDragonRoars)}}},
        {.waits = {S, L, L}, .background = dungeon(181), .cast = {
            {kDragon, 136, Right, 1, {-240, -25}},
            {kDragon, 134, Right, 1, {-265, -10}},
            {kDragon, 135, Right, 1, {-280, -25}},
            {103000,  128, Right, 1, {-30, 0}}}},
        {.waits = {L, L, S, L}, .background = dungeon(141), .cast = {
            {kDragon,         1024, Right, 1, {-280, -25}},
            {kUnarmedSteward, 1088, Left,  1, {-70, 0}, loops(Cheer)},
            {kHero,           0,    Left,  4, {-30, 0}},
            {221,             1040, Left,  1, {10, 0}},
            {281,             1072, Left,  1, {50, 0}},
            {731,             1056, Left,  1, {30, 0},  once(FallBack)}}},
        {.waits = {L, L, S}, .background = dungeon(171), .cast = {
            {381,    500, Right, 2, {-200, 15},  monsterCrash(90, 0.5f, 30)},
            {401,    510, Right, 8, {-170, -15}, monsterCrash(95, 0.5f, 30)},
            {871,    520, Right, 4, {-130, 10},  monsterCrash(15, 0.2f, -30)},
            {161,    530, Right, 6, {-100, -10}, monsterCrash(15, 0.2f, -30)},
            {103861, 540, Left,  4, {-50, 10},   monsterCrash(-15, 0.2f, -30)},
            {103861, 550, Left,  6, {-20, -10},  monsterCrash(-15, 0.2f, -30)},
            {103861, 560, Left,  2, {30, 15},    monsterCrash(-90, 0.5f, 30)},
            {103864, 570, Left,  8, {70, -15},   monsterCrash(-95, 0.5f, 30)}}},
    }, .endsBehindCurtain = true};
}

Script episode3of6()
{
    constexpr int kGiantRoars = 2;
    // After half a second they run 100 points a second. Even the one who starts farthest right, at
    // 90, ends at -310, and the hero is left nodding alone at -70.
    const Manner monsterAnabasis = later(0.5f, goes(Run, -400, 4));
    // On the second page the dragon walks from -800 to -250 in three seconds, and dragonEntry is
    // due at that same moment. If the walk is given another duration, the delay has to follow, or
    // the roar would come during the walk or after a pause.
    return {place::kEpisode3of6, "Episode3of6", {
        titlePage(),
        {.waits = {S, S, L}, .background = dungeon(191), .scroll = 3.5f, .cast = {
            {104347, 16, Right, 1, {-260, -15}, every(130, kGiantRoars)},
            {104165, 32, Right, 1, {-60, 0}},
            {104133, 48, Right, 1, {0, 0}},
            {104074, 64, Right, 1, {30, 0}}}},
        {.waits = {S, L}, .background = dungeon(11), .cast = {
            {911,     11, Right, 2,  {-70, 10},  strolls()},
            {891,     12, Left,  10, {0, -15},   strolls()},
            {381,     13, Left,  2,  {40, 10},   strolls()},
            {301,     14, Right, 1,  {-100, 15}, strolls()},
            {kDragon, 80, Right, 4,  {-800, 0},  goes(Walk, 550, 3)}},
         .acts = {after(3, dragonEntry)}},
        {.waits = {L, L, S}, .background = dungeon(21), .cast = {
            {103845, 410, Right, 1, {-150, 0},  once(Despair)},
            {103374, 420, Left,  1, {-70, -10}, once(Despair)},
            {103594, 430, Left,  2, {-40, 10},  once(Despair)}}},
        {.waits = {L, L, S, S}, .background = dungeon(191), .cast = {
            {kHero, 0,   Left, 6,  {-70, 0},  loops(Nod)},
            {221,   500, Left, 2,  {-30, 10}, monsterAnabasis},
            {731,   510, Left, 10, {0, -10},  monsterAnabasis},
            {281,   520, Left, 2,  {30, 10},  monsterAnabasis},
            {161,   530, Left, 10, {60, -10}, monsterAnabasis},
            {1011,  540, Left, 2,  {90, 10},  monsterAnabasis}}},
        {.waits = {S, S, S}, .background = dungeon(191), .cast = {
            {kHero,  0,          Right, 6, {-140, 0}},
            {104165, kRivalSlot, Left,  6, {0, 0}, once(kCombo)}},
         .acts = {after(2, ardyEscape)}},
        {.waits = {S, S, S}, .textOnly = true, .background = kCastle},
    }};
}

Script epilogue3()
{
    constexpr int kGiantFalls = 9;
    const Manner walkStop = loops(Stand);
    // The merchant walks from 220 to -20 in six seconds and then stands. The delay equals the
    // walking time; if it were longer, he would go on stepping on the spot.
    const Manner walksIn = all({goes(Walk, -240, 6), later(6, walkStop)});
    // The giant stays in slot 410 from its fall to the last page. That number appears in the cast,
    // in both `keeps` lists and in the call that moves it into view, so all of these must agree.
    return {place::kEpilogue3, "Epilogue3", {
        titlePage(),
        {.waits = {S, L, L, L}, .background = kCastle,
         .cast = celebratingCrowd({1391, 1051, 751, 381, 181, 1011})},
        {.waits = {L, L}, .background = land(104), .cast = {
            {{kHero, 1},  0,   Left,  4, {-15, 0},   every(75, Nod)},
            {{104084, 2}, 300, Right, 4, {-250, -20}},
            {104347,      410, Right, 1, {-860, 10}, once(kGiantFalls)}}},
        {.waits = {S, L, L, L}, .background = dungeon(191), .keeps = {410}, .cast = {
            {kSteward,       400, Left, 1, {-50, 0}, once(Despair)},
            {{kMerchant, 1}, 420, Left, 1, {220, 0}, walksIn}},
         .acts = {tell({410}, lieAtEdge)}},
        {.waits = {L, L, S, S}, .textOnly = true, .keeps = {400, 410, 420}},
    }};
}
// clang-format on

}  // namespace

std::vector<Script> chapter3()
{
    // As in chapter 2, the order of the list is the order of the story.
    return {opening3(),    episode3of2(), episode3of3(), episode3of4(),
            episode3of5(), episode3of6(), epilogue3()};
}

}  // namespace story
