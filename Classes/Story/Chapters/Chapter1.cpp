// The game's opening, and chapter 1: the young demon king takes his castle back.
#include <algorithm>

#include "Classes/Story/Acts.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/GameData/Places.h"
#include "engine/Director.h"

using CPPMyStd::randInt;
using namespace Motion;

namespace story {

namespace {

// The character runs `speed` points a frame in the direction that it faces, and turns at the
// bounds.
Manner paces(float speed, Bounds bounds, Turn turn)
{
    // Moves by steps instead of an engine action, so a turn alone reverses the course: advance()
    // looks at the direction in each frame. From x 0 at 2.5 points a frame, the 31st step reaches
    // 77.5 and passes a bound of 77.
    const Manner runs = [speed](Show& show, Character& character) {
        show.everyFrame([speed, &character] { advance(character, speed); });
    };
    return all({loops(Run), runs, turnsAt(bounds, turn)});
}

// Once a second each character may turn about.
Act turnAtRandom(bool standingOnesToo)
{
    return [standingOnesToo](Show& show) {
        show.everyFrame([standingOnesToo, &show, frame = 0]() mutable {
            // Lets one frame in each second through. The count starts at 0 and goes up first, so
            // the first chance comes after a full second.
            if (++frame % engine::kStepsPerSecond != 0) return;
            for (Character* const character : show.stage().characters()) {
                // Each character has a draw of its own. Without `standingOnesToo`, those that
                // stand at that moment are left out and keep their direction.
                if ((standingOnesToo || character->motion() != Stand) && isOneIn(2))
                    character->turn(true);
            }
        });
    };
}

// --- Episode3

// The pairs of slots 1 to 4 and 17 to 20 begin to shove one after the other, in a random order.
void shoveInPairs(Show& show)
{
    constexpr int kFramesApart = 6;
    // The opponent of slot 1 is in slot 17, that of slot 4 in slot 20. The page's cast has to keep
    // to this numbering.
    constexpr int kEnemySlotOffset = 16;
    std::vector<int> waiting{1, 2, 3, 4};
    show.everyFrame([&show, waiting, frame = 0]() mutable {
        // The pairs start on frames 6, 12, 18 and 24. After that the list is empty and the
        // callback does nothing more; the test also keeps the draw below from an empty range.
        if (waiting.empty() || ++frame % kFramesApart != 0) return;
        const auto pair = waiting.begin() + randInt(0, static_cast<int>(waiting.size()) - 1);
        show[*pair].battleShove(false);
        show[*pair + kEnemySlotOffset].battleShove(true);
        // Comes last, because erasing makes `pair` invalid, and both lines above still read the
        // slot through it.
        waiting.erase(pair);
    });
}

// --- Episode4

// Three ranks of three, which march past their general.
void marchPast(Show& show)
{
    // The first slots lie far apart, so the ranks' three slots each can't collide with one another
    // or with the general in slot 16. The ranks follow at distances of 80 points.
    constexpr struct
    {
        Actor soldier;
        int firstSlot;
        float x;
    } kRanks[] = {{{100981, 111}, 256, 1.125f * W},
                  {{100972, 191}, 4096, 1.125f * W - 80},
                  {{100971, 181}, 65536, 1.125f * W - 160}};
    for (const auto& [soldier, firstSlot, x] : kRanks) {
        for (int i = 0; i < 3; ++i) {
            // Slants the rank: its soldiers stand at 0, 5 and 10 points to the right and at
            // heights 0, 10 and 20.
            const engine::Vec at{x + 5.0f * i, 10.0f * i};
            Character& character = show.enter(
                {soldier, firstSlot + i, Left, i + 1, at, all({loops(Walk), withScroll()})});
            // The general has withScroll() alone. The soldiers also take a step of their own in
            // each frame, to the left as they face, and this brings them past him.
            show.everyFrame([&character] { advance(character, 1); });
        }
    }
}

// --- Episode5

// Five pairs of soldiers at their drill.
void drill(Show& show)
{
    constexpr Actor kSoldier{101181, 121};
    // The x of each pair's left soldier; the partner stands 50 points further right and faces him.
    // The order matters, since the index also gives the pair its height, from -2.5 for the first
    // to 17.5 for the last.
    constexpr float kPairs[] = {W - 160, W - 300, W - 210, W - 100, W - 380};
    const Manner strikes = all({loops(Strike), withScroll()});
    for (int i = 0; const float x : kPairs) {
        const float y = 5.0f * i - 2.5f;
        // The drill takes slots 1 to 5 and 256 to 260, which leaves slot 16 to the character in
        // the page's own cast.
        show.enter({kSoldier, 1 + i, Right, 1 + i, {x, y}, strikes});
        show.enter({kSoldier, 256 + i, Left, 1 + i, {x + 50, y}, strikes});
        ++i;
    }
}

// --- Epilogue

void gatherVillagers(Show& show)
{
    // The height falls with the slot, from 23 for slot 8 to -5 for slot 1, so the villagers stand
    // in eight rows 4 points apart, each within 20 points of the middle.
    for (int slot = 8; slot >= 1; --slot) {
        // Draws one of the ten ids 101, 111 and so on up to 191. Two villagers may get the same
        // one.
        const auto id = static_cast<unsigned>(101 + 10 * randInt(0, 9));
        const engine::Vec at{static_cast<float>(randInt(-20, 20)), 4.0f * slot - 9};
        show.enter({id, slot, Left, 1, at, roams()});
    }
}

// One of the hero's followers, which sways up and down the floor as it walks.
class ZombieData
{
public:
    // Keeps only a pointer, so copies of this object steer the same character, which must outlive
    // them. Drawing a course here gives the first step something to follow.
    explicit ZombieData(Character& character) : _character(&character) { drawCourse(); }

    void step()
    {
        // A new course is drawn on every 16th step, and that step already follows it.
        if (++_frames > kCourseFrames) drawCourse();
        const engine::Vec next = _character->position() + _course;
        // Keeps the zombie in a strip 20 points deep. One that drifts against an edge slides along
        // it until a new course leads it away.
        _character->setPosition(next.x, std::clamp(next.y, kLowest, kLowest + kDepth));
    }

private:
    static constexpr int kCourseFrames = 15;
    static constexpr float kLowest = Character::CHARA_CORRECT_POSITIONY;
    static constexpr float kDepth = 20;

    void drawCourse()
    {
        _frames = 0;
        // A draw of 0.4 gives 1.3 points a frame. Any draw above 0 makes the zombie slower than
        // the hero, who walks at 1.5. The second part sends it up or down by a point a frame.
        _course = {1.5f - 0.5f * CPPMyStd::randFloat(), isOneIn(2) ? 1.0f : -1.0f};
    }

    Character* _character;
    engine::Vec _course;  // points a frame
    int _frames = 0;
};

// Eight zombies follow the hero. He stops, looks back at them, despairs, and walks on.
void parade(Show& show)
{
    constexpr float kSpeed = 1.5f;
    constexpr float kStopX = -0.2f * W;
    // Frames after the stop. The two turns at 1 and 50 cancel each other, so the hero walks on in
    // his old direction; an odd number of turns would leave him walking backwards.
    enum Frame { kLooksBack = 1, kDespairs = 17, kLooksAhead = 50, kWalksOn = 66 };

    // The hero must be in the page's cast already, since the zombies are lined up from his
    // position.
    Character& hero = show[kHeroSlot];
    std::vector<ZombieData> zombies;
    for (int rank = 0; rank < 4; ++rank) {
        for (int file = 0; file < 2; ++file) {
            // Rows of two, 60 points apart. The first zombie stands 60 points behind the hero, the
            // last one 250 behind and 20 higher.
            const engine::Vec at{hero.position().x - 60.0f * (rank + 1) - 10.0f * file,
                                 20.0f * file};
            // Gives slots 1 to 4 to the first file and 5 to 8 to the second, clear of the hero's
            // slot 0.
            zombies.emplace_back(
                show.enter({{121, 11001}, 1 + rank + 4 * file, Right, 1 + file, at, loops(Walk)}));
        }
    }
    // `frame` counts from the hero's stop.
    show.everyFrame([&hero, &stage = show.stage(), zombies, frame = 0]() mutable {
        // While everybody walks, the return below keeps `frame` from counting. It stays 0 until
        // the hero reaches kStopX, runs from 1 to 66 during the stop, and rests at 67 from then
        // on, so he never stops again.
        if (frame == 0 || frame > kWalksOn) {
            shift(hero, kSpeed);
            std::ranges::for_each(zombies, &ZombieData::step);
            if (frame > 0 || hero.position().x < kStopX) return;
            // Reached once, in the frame of the stop, as `frame` is 1 after it.
            stage.setCharaMotion(kEverybody, Stand, true);
        }
        if (frame == kLooksBack || frame == kLooksAhead) hero.turn(true);
        if (frame == kDespairs) hero.changeMotion(Despair);
        // Only the motion starts here; the characters move again from the next frame.
        if (frame == kWalksOn) stage.setCharaMotion(kEverybody, Walk, true);
        ++frame;
    });
}

// Cheers for two seconds, turns about, and cheers again.
void conducts(Show& show, Character& character)
{
    enum Frame { kTurns = 60, kCheers = 75 };
    character.changeMotion(Cheer, true);
    // One round is 75 frames: 60 of cheering, then a turn and 15 of standing. With one turn a
    // round, the character faces its first direction again after 150 frames.
    show.everyFrame([&character, frame = 0]() mutable {
        if (++frame == kTurns) {
            character.changeMotion(Stand, true);
            character.turn(true);
        } else if (frame == kCheers) {
            character.changeMotion(Cheer, true);
            frame = 0;
        }
    });
}

// In each script, `a` and `b` are the x, in points, around which a group stands.
// clang-format off
Script openingPage()
{
    constexpr float a = 0.25f * W, b = -0.2f * W;
    // Everyone in the battle also has withScroll(), the fallen included, because the first page's
    // background moves and they belong to its ground.
    const Manner fights = all({loops(Strike), withScroll()});
    const Manner falls = all({once(FallForward), withScroll()});
    // In the first battle the fighting pairs stand 50 points apart: offsets 60 and 110 from `a`,
    // then -80 and -30. Someone who is moved needs the opponent moved too.
    return {.place = place::kOpeningPage, .stem = "Opening", .pages = {
        {.waits = {S, S, S, S}, .background = dungeon(111, kWithFront), .scroll = 0.5f, .cast = {
            {101,           1,    Right, 4,  {a + 60, 5},   fights},
            {{100001, 101}, 16,   Left,  4,  {a + 110, 5},  fights},
            {201,           2,    Right, 8,  {a - 80, 15},  fights},
            {{100001, 101}, 17,   Left,  8,  {a - 30, 12},  fights},
            {{100001, 101}, 18,   Left,  10, {a - 25, 18},  fights},
            {101,           256,  Right, 4,  {a - 250, 15}, falls},
            {121,           257,  Right, 8,  {a - 190, 20}, falls},
            {{100001, 101}, 4096, Left,  4,  {a + 200, 15}, falls},
            {{100001, 101}, 4097, Left,  8,  {a + 280, 25}, falls}}},
        {.waits = {S, L, S, L, L, S}, .background = kCastle, .cast = {
            {121, 101, Left, 1, {b, 5}},
            {201, 102, Left, 1, {b - 70, 20},         once(FallForward)},
            {101, 103, Left, 1, {-0.3f * W + 80, 30}, once(FallBack)}}},
        {.waits = {L, L, S, S, L, L}, .cast = {
            {kSteward, 101, Left,  1, {b, 5}, loops(Cheer)},
            {101,      102, Right, 1, {b - 70, 30}},
            {301,      103, Right, 1, {b - 100, 0}},
            {181,      104, Left,  1, {b + 50, 20}},
            {141,      105, Left,  1, {b + 110, 10}},
            {121,      106, Left,  1, {b + 60, -5}}}},
        {.waits = {L, S}, .textOnly = true},
        {.waits = {L, S, S, S, S}, .cast = {
            {kSteward, 101, Left, 1, {0, 20}},
            {kHero,    102, Left, 4, {0, 0}, paces(2.5f, {-187, 77}, Turn::Animated)}},
         .heldMessage = 2},
    }, .music = music::kHome};
}

// On the last page the three walk on the spot, 60 points apart. loops() changes only the motion,
// and it is the page's scroll that makes them seem to travel.
Script episode1()
{
    constexpr float a = -0.25f * W;
    return {place::kEpisode1, "Episode1", {
        {.waits = {L}, .background = land(1), .acts = {zoom(0.001f)}},
        {.waits = {L, S}, .background = dungeon(21), .cast = {
            {kHero,  0,   Right, 4,  {a - 20, 0},   cheersOften()},
            {101,    16,  Right, 10, {a - 40, 20},  cheersOften()},
            {121,    32,  Right, 8,  {a - 130, 15}, once(FallForward)},
            {100193, 256, Left,  4,  {a + 100, 15}, once(FallForward)},
            {100001, 512, Left,  6,  {a + 180, 5},  once(FallForward)},
            {100001, 768, Left,  8,  {a + 200, 25}, once(FallForward)}}},
        {.waits = {L, L, L, L}, .background = dungeon(101, kWithFront), .scroll = 1, .cast = {
            {kHero, 0,  Right, 4, {0, 10},    loops(Walk)},
            {101,   16, Right, 4, {-60, 10},  loops(Walk)},
            {201,   32, Right, 4, {-120, 10}, loops(Walk)}}},
    }};
}

Script episode2()
{
    constexpr float a = 0.25f * W;
    // The runners' page scrolls five times as fast as the page after it. There the soldiers have
    // withScroll() and no motion of their own, so they stand on the moving ground and are carried
    // along with it.
    return {place::kEpisode2, "Episode2", {
        {.waits = {L, L, L}, .background = land(1), .acts = {zoom(0.0005f)}},
        {.waits = {S, L}, .background = dungeon(111, kWithFront), .scroll = 5, .cast = {
            {kHero, 0,  Right, 4, {0, 10},    loops(Run)},
            {221,   16, Right, 6, {-60, 0},   loops(Run)},
            {141,   32, Right, 8, {-120, 20}, loops(Run)}}},
        {.waits = {L, S}, .background = dungeon(11, kWithFront), .scroll = 1, .cast = {
            {{100453, 101}, 11,   Left, 1, {a, 0},        withScroll()},
            {{100453, 101}, 12,   Left, 2, {a + 10, 10},  withScroll()},
            {{100453, 101}, 13,   Left, 3, {a + 20, 20},  withScroll()},
            {{100453, 101}, 101,  Left, 1, {a + 80, 5},   withScroll()},
            {{100453, 101}, 102,  Left, 2, {a + 90, 15},  withScroll()},
            {{100455, 131}, 1000, Left, 6, {a + 160, 10}, withScroll()}}},
        {.waits = {S, S}, .textOnly = true, .background = kCastle},
    }};
}

Script episode3()
{
    // On the last page, slots 1 to 4 and 17 to 20 are the pairs of shoveInPairs(). The two of each
    // pair share a height and stand 40 points apart, such as offsets 10 and 50 from `-a`. Changing
    // a slot or an x means changing its partner's.
    constexpr float a = 0.25f * W, b = -0.2f * W;
    return {place::kEpisode3, "Episode3", {
        {.waits = {L, L}, .background = dungeon(11, kWithFront), .scroll = 0.8f, .cast = {
            {kHero, 0,  Right, 4,  {a, 0},       idles()},
            {221,   16, Right, 8,  {a - 60, 10}, idles()},
            {341,   32, Right, 10, {a + 60, 20}, idles()}},
         .acts = {turnAtRandom(true)}},
        {.waits = {L, L, L}, .background = dungeon(111, kWithFront), .scroll = 1, .cast = {
            {kHero, 0,  Right, 4,  {b, 0},       loops(Walk)},
            {221,   16, Right, 8,  {b - 60, 10}, loops(Walk)},
            {341,   32, Right, 10, {b + 60, 20}, loops(Walk)}}},
        {.waits = {S, L}, .background = dungeon(11, kWithFront), .cast = {
            {kHero,         0,  Right, 4, {-0.6f * W, 10}, idles()},
            {221,           1,  Right, 2, {-a + 10, 0}},
            {341,           2,  Right, 4, {-a + 40, 5}},
            {251,           3,  Right, 6, {-a + 20, 10}},
            {131,           4,  Right, 8, {-a + 30, 15}},
            {{100453, 101}, 17, Left,  1, {-a + 50, 0}},
            {{100453, 101}, 18, Left,  2, {-a + 80, 5}},
            {{100453, 101}, 19, Left,  3, {-a + 60, 10}},
            {{100453, 101}, 20, Left,  4, {-a + 70, 15}}},
         .acts = {shoveInPairs}},
    }};
}

Script episode4()
{
    constexpr float a = 0.25f * W;
    // Between two cheers the characters may stand, and turnAtRandom(false) then leaves them alone,
    // so they turn only while in motion.
    const Manner cheers = all({cheersOften(), withScroll()});
    return {place::kEpisode4, "Episode4", {
        {.waits = {L, L}, .background = dungeon(21, kWithFront), .scroll = 0.8f, .cast = {
            {kHero, 0,  Right, 4,  {a, 20},      cheers},
            {231,   16, Right, 8,  {a + 60, 10}, cheers},
            {341,   32, Right, 10, {a - 60, 0},  cheers}},
         .acts = {turnAtRandom(false)}},
        {.waits = {L, S}, .background = land(1), .acts = {zoom(0.001f)}},
        {.waits = {L, S, L}, .background = dungeon(1, kWithFront), .scroll = 0.5f, .cast = {
            {{101154, 151}, 16, Left, 4, {0.75f * W, 10}, withScroll()}},
         .acts = {marchPast}},
        {.waits = {S, S}, .textOnly = true, .background = kCastle},
    }};
}

// The second page's cast holds just one character; drill() brings in the other ten when the page's
// acts run.
Script episode5()
{
    return {place::kEpisode5, "Episode5", {
        {.waits = {L, L, L}, .background = kCastle, .cast = {
            {kHero,    0,  Right, 4, {-0.35f * W, 10}},
            {kSteward, 16, Left,  4, {0, 10}}}},
        {.waits = {L, L}, .background = dungeon(11, kWithFront), .scroll = 1, .cast = {
            {{101182, 131}, 16, Left, 10, {W, 20}, withScroll()}},
         .acts = {drill}},
        {.waits = {S, S}, .textOnly = true, .background = kCastle},
    }};
}

Script epilogue()
{
    constexpr float a = -0.2f * W;
    // One manner serves all six dancers, because each run of it registers callbacks for its own
    // character. They start at different x and in both directions, which keeps them from moving as
    // a block.
    const Manner dances = paces(3, {-0.76f * W, 0.41f * W}, Turn::AtOnce);
    // On the third page the heights are 6.2 points apart, from -9 to 28.2, and the steward at 3.4
    // fills the third place in that row. On the first two pages the acts enter slots 1 to 8, so
    // the casts must stay out of these.
    return {place::kEpilogue, "Epilogue", {
        {.waits = {L, L, L}, .cast = {
            {kHero,    0,    Right, 4, {-0.55f * W, 0}, loops(Cheer)},
            {kSteward, 4096, Right, 1, {-0.6f * W, 15}}},
         .acts = {gatherVillagers}},
        {.waits = {L, L}, .cast = {
            {kHero, 0, Right, 4, {-0.75f * W, 10}, loops(Walk)}},
         .acts = {parade}},
        {.waits = {L, L, L}, .cast = {
            {kSteward, 4096, Left,  4, {a, 3.4f},       conducts},
            {141,      1,    Left,  1, {a - 40, -9},    dances},
            {201,      2,    Right, 2, {a + 80, -2.8f}, dances},
            {241,      3,    Right, 3, {a - 20, 9.6f},  dances},
            {261,      4,    Left,  5, {a + 60, 15.8f}, dances},
            {321,      5,    Left,  6, {a - 100, 22},   dances},
            {361,      6,    Right, 7, {a + 40, 28.2f}, dances}}},
        {.waits = {L, S, S}, .textOnly = true},
    }};
}
// clang-format on

}  // namespace

// Builds the scripts anew at each call and gives them to the caller. BaseEvent keeps a plain
// pointer to the script that it plays, so that script has to stay in memory until the scene is
// over.
std::vector<Script> chapter1()
{
    return {openingPage(), episode1(), episode2(), episode3(), episode4(), episode5(), epilogue()};
}

}  // namespace story
