#include "Classes/Battle/Show/Presentations.h"

#include <algorithm>
#include <vector>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Stage/Effects.h"
#include "GameLibs/Stage/StageBonus.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using battle::Presentation;
using battle::Side;
using namespace engine;

namespace {

// --- Marks over characters, one after the other

struct Mark
{
    int kind;
    unsigned effect;
    bool byTribe;  // the tribe is added to the effect's number
    Vec overEnemy;
    Vec overMember;
};
constexpr Vec kAura{-40, 10};
// clang-format off
constexpr Mark kMarks[] = {
    {1, 15, false, kAura, kAura},
    {2, 16, false, kAura, kAura},
    {3, 17, false, kAura, kAura},
    {4, 17, true, kAura, kAura},
    {5, 22, true, kAura, kAura},
    {6, 16, true, kAura, kAura},
    {10, 54, false, {-40, -10}, {-35, -10}},
    {11, 54, false, {-40, -10}, {-35, -10}},
    {12, 55, false, {-20, 5}, {-20, 5}},
    {13, 55, false, {-20, 5}, {-20, 5}},
    {14, 52, false, {-75, 0}, {-10, 0}},
    {15, 53, false, {-40, 40}, {-40, 40}},
    {101, 33, false, {-15, 10}, {0, 0}},
};
// clang-format on
constexpr float kMarkGapSeconds = 0.4f;

// --- Effects at fixed places

// One effect, at each of these places in turn; a spread raises each by up to so many points.
struct Places
{
    std::vector<float> x;
    float y = 0;
    int spread = 0;
};
struct Burst
{
    unsigned effect = 0;  // 0: none
    Places byEnemy = {};
    Places byParty = {};  // empty: the same places
    float delay = 0;      // seconds before the first effect
    float gap = 0;        // seconds between two
};

enum class Marked { Nobody, All, Tribe, User };

struct Look
{
    std::vector<int> kinds;
    Marked marked = Marked::Nobody;
    int markKind = 0;  // 0: the presentation's own
    Burst burst = {};
    bool lunges = false;
};

constexpr int kSoulKind = 100;
constexpr int kThreeSoulsKind = 200;
constexpr int kKindsOverParty[] = {14, 15};  // an enemy's action marks the party with these
constexpr int kEffectZ = 10;

// clang-format off
const Look kLooks[] = {
    {{1, 2, 3, 101}, Marked::All},
    {{4, 5, 6, 10, 12}, Marked::Tribe},
    {{11, 13, 14, 15}, Marked::User},
    {.kinds = {16}, .burst = {56, {{-70}, -50}}},
    {.kinds = {102}, .burst = {.effect = 33, .byEnemy = {{-30, 130, -90, 0, -20, 100}, -15, 30}, .gap = 0.2f}},
    {{103}, Marked::All, 101, {35, {{-50}, 0}}},
    {.kinds = {Presentation::kChargedBlow, 201}, .lunges = true},
    {.kinds = {202}, .burst = {.effect = 36, .byEnemy = {{-50}, -70}, .delay = 1.5f}, .lunges = true},
    {.kinds = {203}, .burst = {.effect = 42, .byEnemy = {{-50}, -70}, .delay = 1.5f}, .lunges = true},
    {.kinds = {204}, .burst = {39, {{-70}, -40}}},
    {.kinds = {205}, .burst = {40, {{-60, -30, 10}, -50, 60}, {{30, 10, 60}, -80, 60}, 0, 1}},
    {.kinds = {206}, .burst = {41, {{-70}, -50}}},
    {.kinds = {207}, .burst = {42, {{-70}, -50}}},
    {.kinds = {208}, .burst = {1, {{-40, -120, 80}, -50, 30}, {{50, -30, 130}, -50, 30}, 0, 0.2f}},
};
// clang-format on

const Look& lookOf(int kind)
{
    static const Look kNothing;
    const auto look = std::ranges::find_if(
        kLooks, [kind](const Look& known) { return std::ranges::count(known.kinds, kind) > 0; });
    return look != std::end(kLooks) ? *look : kNothing;
}

const Mark* markOf(int kind)
{
    const auto mark = std::ranges::find(kMarks, kind, &Mark::kind);
    return mark != std::end(kMarks) ? mark : nullptr;
}

// --- Souls, from the field down to the hero's button

constexpr Vec kSoulStart{160, 430};
constexpr int kSoulZ = 255;

void flySoul(Node& screen, const char* picture, float bend, Vec way)
{
    Sprite* const soul = addPicture(screen, picture, kSoulStart, pivot::kMiddle, kSoulZ);
    soul->setScale(1.5f);
    soul->setOpacity(0);
    const Action flight = curveBy(1, {bend * -100, -100}, {bend * -70, -200}, way);
    soul->run(sequence(fadeIn(0.3f), together(flight, scaleTo(1, 1)), soulArrives(wait(0))));
}

void flySouls(Node& screen, int kind)
{
    if (kind == kSoulKind) flySoul(screen, "soul.png", 0, {-120, isTallScreen() ? -250.0f : -180});
    if (kind != kThreeSoulsKind) return;
    for (const float bend : {-1.0f, 0.0f, 1.0f}) {
        flySoul(screen, "soulYellow.png", bend, {-120, isTallScreen() ? -210.0f : -190});
    }
}

}  // namespace

void Presentations::effectStart(const Presentation& presentation)
{
    const Look& look = lookOf(presentation.kind);
    const bool byEnemy = presentation.side == Side::Enemy;
    showMarks(presentation);
    flySouls(_screen, presentation.kind);
    if (look.lunges) lunge(presentation);

    const Burst& burst = look.burst;
    const Places& places = byEnemy || burst.byParty.x.empty() ? burst.byEnemy : burst.byParty;
    float delay = burst.delay;
    for (const float x : places.x) {
        const int rise = places.spread > 0 ? CPPMyStd::randInt(0, places.spread - 1) : 0;
        effectAppearance(delay, burst.effect, {x, places.y + static_cast<float>(rise)}, kEffectZ);
        delay += burst.gap;
    }

    const float knockDown = battle::timesOf(presentation.kind).knockDown;
    if (knockDown < 0) return;
    after(knockDown, [this, byEnemy] { byEnemy ? _troupe.playerDown() : _troupe.enemyDown(); });
}

void Presentations::showMarks(const Presentation& presentation)
{
    const Look& look = lookOf(presentation.kind);
    const int kind = look.markKind != 0 ? look.markKind : presentation.kind;
    const bool byEnemy = presentation.side == Side::Enemy;
    if (byEnemy && std::ranges::count(kKindsOverParty, kind) > 0) {
        const int noted = markOf(presentation.notedKind) ? presentation.notedKind : kind;
        partyPowerUpEffect(noted, presentation.tribe, battle::kNobody);
    } else if (look.marked != Marked::Nobody) {
        const int tribe = look.marked == Marked::Tribe ? presentation.tribe : 0;
        const int slot = look.marked == Marked::User ? presentation.user : battle::kNobody;
        byEnemy ? enemyPowerUpEffect(kind, tribe, slot) : partyPowerUpEffect(kind, tribe, slot);
    }
}

void Presentations::partyPowerUpEffect(int kind, int tribe, int slot)
{
    markEach(slot == battle::kHero ? _troupe.ownSide() : _troupe.party(), kind, tribe, slot);
}

void Presentations::enemyPowerUpEffect(int kind, int tribe, int slot)
{
    markEach(_troupe.enemies(), kind, tribe, slot);
}

void Presentations::markEach(const std::vector<Fighter>& fighters, int kind, int tribe, int slot)
{
    const Mark* const mark = markOf(kind);
    if (!mark) return;
    const unsigned effect = mark->effect + (mark->byTribe ? static_cast<unsigned>(tribe) : 0);

    float delay = 0;
    for (const Fighter& fighter : fighters) {
        if (tribe != 0 && fighter->tribe() != tribe) continue;
        if (slot != battle::kNobody && fighter.slot != slot) continue;
        const Vec offset = Vec{fighter->size().width / 2, 0} +
                           (fighter.isEnemy() ? mark->overEnemy : mark->overMember);
        delay += kMarkGapSeconds;
        after(delay, [this, effect, offset, marked = Weak(fighter.character)] {
            if (marked)
                _troupe.stage().addEffectSac(effect, marked->position() + offset, marked->z() + 1);
        });
    }
}

// All enemies strike a charged blow together.
void Presentations::lunge(const Presentation& presentation)
{
    for (const Fighter& fighter : _troupe.fighters()) {
        const bool joins = presentation.kind == Presentation::kChargedBlow && fighter.isEnemy();
        if (fighter.slot != presentation.user && !joins) continue;
        if (fighter.isActing()) continue;
        fighter->stopAction();
        if (isLargeBoss(*fighter.character)) {
            // A large boss's blow is shorter than a lunge, and must land at the same time.
            fighter->run(sequence(wait(1), playOnce(motionsOf(*fighter.character).blow)));
        } else {
            fighter->changeMotion(Motion::Lunge);
        }
    }
}

void Presentations::effectAppearance(float seconds, unsigned effect, Vec at, int z)
{
    after(seconds, [this, effect, at, z] { _troupe.stage().addEffectSac(effect, at, z); });
}

void Presentations::after(float seconds, std::function<void()> act)
{
    run(sequence(wait(seconds), call(this, std::move(act))));
}

void Presentations::loadAhead(int kind)
{
    const Look& look = lookOf(kind);
    EffectSac::loadAhead(look.burst.effect);
    const Mark* const mark = markOf(look.markKind != 0 ? look.markKind : kind);
    if (mark && !mark->byTribe) EffectSac::loadAhead(mark->effect);
}
