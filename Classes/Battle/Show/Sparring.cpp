#include "Classes/Battle/Show/Sparring.h"

#include <algorithm>

#include "GameLibs/Core/CPPMyStd.h"

using CPPMyStd::randInt;
using namespace engine;
using namespace Motion;

namespace {

// --- On the lines

struct Pattern
{
    int party;  // motions
    int enemy;
    float offset;  // from the base, in points
    float shove;   // in the rush, in points a step
};
// The party presses on; is pushed back; both stand ready; one side knocks the other over.
constexpr Pattern kPatterns[] = {
    {Strike, Beaten, 40, 2},   {Strike, Beaten, 50, 3},   {Strike, Beaten, 25, 1},
    {Beaten, Strike, -20, -2}, {Beaten, Strike, -30, -3}, {Beaten, Strike, -10, -1},
    {Ready, Ready, 0, 0},      {Cheer, FallBack, 0, 0},   {FallBack, Cheer, 0, 0},
};
constexpr int kPressingPatterns = 3;
constexpr int kLastMovingPattern = 5;
constexpr int kFirstKnockingPattern = 7;
constexpr int kLastPattern = 8;
constexpr int kKnockingPeriod = 30;

// An enemy's move as the attack on its line passes a mark.
struct Flinch
{
    int motion = -1;  // -1: nothing
    float way = 0;
    float seconds = 0;
    float height = 0;  // of a jump
};
struct Reaction
{
    std::array<int, 2> attacks;
    std::array<Flinch, 5> byCount;
};
constexpr Flinch kFret{Fret};
constexpr Flinch kRise{RiseFromBack};
constexpr Flinch kRunBack{Run, -30, 0.2f};
constexpr Reaction kReactions[] = {
    {{UndeadAttack, UndeadStrongAttack}, {kFret, {FallBack, 30, 0.25f, 50}, kRise, kRunBack}},
    {{DevilAttack, DevilStrongAttack}, {kFret, {FallBack, 30, 0.5f, 50}, kRise, kRunBack}},
    {{SpecterAttack, SpecterStrongAttack}, {kFret, {FallBack, 30, 0.5f, 50}, kRise, kRunBack}},
    {{BeelzebubAttack, BeelzebubStrongAttack}, {kFret, {FallBack, 50, 0.5f, 40}, kRise, {Run}}},
    {{MachineAttack, MachineStrongAttack},
     {kFret, {Beaten}, kFret, {FallBack, 30, 0.5f, 50}, {RiseFromBack, -30, 0.2f}}},
    {{Leap, Leap}, {Flinch{Fret, 15, 0.2f}, {FallBack, 30, 0.25f, 50}, kRise, kRunBack}},
};

constexpr float kFarthestDrift = 40;  // to the left of the base
constexpr float kFarthestEnemyX = 60;
constexpr float kPushSpeed = 3.2f;  // while an attack has the enemy Beaten, in points a step

// --- Around a large boss

struct Swing
{
    int out;  // motions
    int back;
};
using Swings = std::array<Swing, 4>;
constexpr std::array<float, 4> kSwingWays{20, -20, 0, 0};
constexpr Swings kMemberSwings{{{Strike, Beaten}, {Strike, Beaten}, {Ready, Ready}, {FallBack, 0}}};
// From the Dragon to the Fernand, each in its body's numbering of motions.
constexpr Swings kBossSwings[] = {
    {{{9, 6}, {6, 9}, {4, 4}, {4, 4}}},
    {{{3, 3}, {8, 8}, {4, 4}, {4, 3}}},
    {{{0, 2}, {6, 2}, {2, 6}, {2, 0}}},
    {{{0, 7}, {7, 0}, {3, 3}, {3, 3}}},
};
constexpr int kRisingPeriod = 5;
constexpr Vec kPeltGoal{60, -10};
constexpr int kPeltThrow = 245;

float halfOf(int period)
{
    return static_cast<float>(period) / battle::kStepsPerSecond / 2;
}

void moveOnly(const Fighter& fighter, const Action& move)
{
    fighter->stopActions(kFootworkTag);
    fighter->run(move, kFootworkTag);
}

}  // namespace

void Sparring::begin()
{
    _bases.clear();
    for (const Fighter& fighter : _troupe.fighters()) {
        _bases[fighter.slot] = fighter->position();
    }
    if (_troupe.facesLargeBoss()) return beginBossFight();
    setUpLines();
    _troupe.getReady(true);
}

// Nobody spars during a special: the patterns would drag fallen members to and fro, and cut the
// motions of the acting enemy short.
void Sparring::step()
{
    if (_troupe.isBeatStopped()) return;
    _troupe.facesLargeBoss() ? stepBossFight() : stepLines();
}

// A member who was blown away when the fight began has no base of its own.
Vec Sparring::baseOf(int slot) const
{
    const auto base = _bases.find(slot);
    return base != _bases.end() ? base->second : _troupe.battlePlaceOf(slot);
}

// --- On the lines

void Sparring::setUpLines()
{
    for (Beat& line : _lines) {
        line = {randInt(0, kLastMovingPattern), 0, 2 * randInt(10, 20)};
    }
}

// Halfway through its period a line turns round; at the end it takes another pattern.
Sparring::Turn Sparring::advance(Beat& line)
{
    ++line.step;
    if (line.step == line.period / 2) {
        if (line.pattern <= kLastMovingPattern) {
            line.pattern = (line.pattern + kPressingPatterns) % (2 * kPressingPatterns);
        }
        return Turn::Half;
    }
    if (line.step < line.period) return Turn::None;
    const int pattern =
        randInt(0, line.pattern <= kLastMovingPattern ? kLastPattern : kLastMovingPattern);
    line = {pattern, 0, pattern >= kFirstKnockingPattern ? kKnockingPeriod : 2 * randInt(10, 20)};
    return Turn::Whole;
}

void Sparring::stepLines()
{
    const std::vector<Fighter> fighters = _troupe.fighters();
    const auto lineOf = [this](const Fighter& fighter) {
        return static_cast<std::size_t>(_troupe.lineOf(fighter.slot));
    };

    std::array<Attack, kLines> attacks;
    for (const Fighter& fighter : fighters) {
        if (fighter.isEnemy() || !fighter.isActing()) continue;
        Attack& attack = attacks[lineOf(fighter)];
        attack.motion = fighter->motion();
        attack.counted = fighter->getActionState(attack.count);
        attack.atEnemy = !fighter->facesLeft();
    }

    std::array<Turn, kLines> turns{};
    for (std::size_t i = 0; i < kLines; ++i) {
        if (attacks[i].motion == 0) {
            turns[i] = advance(_lines[i]);
        } else {
            _lines[i].step = _lines[i].period - 1;  // a new pattern as soon as the attack is over
        }
    }

    for (const Fighter& fighter : fighters) {
        const std::size_t line = lineOf(fighter);
        if (attacks[line].motion != 0) react(fighter, attacks[line]);
        if (turns[line] != Turn::None) takeTurn(fighter, _lines[line], turns[line]);
    }
}

void Sparring::react(const Fighter& fighter, const Attack& attack)
{
    if (fighter.isActing() || _troupe.isHeld(fighter.slot)) return;
    if (!fighter.isEnemy()) {
        if (attack.counted && attack.count == 0) fighter->changeMotion(Ready, true);
        return;
    }

    const auto reaction = std::ranges::find_if(kReactions, [&attack](const Reaction& known) {
        return std::ranges::count(known.attacks, attack.motion) > 0;
    });
    if (reaction == std::end(kReactions) || !attack.atEnemy) return;
    if (attack.count >= std::ssize(reaction->byCount)) return;
    const Flinch& flinch = reaction->byCount[static_cast<std::size_t>(attack.count)];
    // Blows in quick succession must not carry the enemy off its line, nor out of the view.
    const Vec base = baseOf(fighter.slot);
    const auto onLine = [base](float x) {
        return Vec{std::clamp(x, base.x - kFarthestDrift, kFarthestEnemyX), base.y};
    };
    if (flinch.motion == Beaten) fighter->setPosition(onLine(fighter->position().x + kPushSpeed));
    if (!attack.counted || flinch.motion < 0) return;

    fighter->changeMotion(flinch.motion, flinch.motion == Fret || flinch.motion == Beaten);
    if (flinch.way != 0) {
        moveOnly(fighter,
                 jumpTo(flinch.seconds, onLine(fighter->position().x + flinch.way), flinch.height));
    }
}

void Sparring::takeTurn(const Fighter& fighter, const Beat& line, Turn turn)
{
    if (_troupe.isStone(fighter.slot) || fighter->motion() == Lunge) return;
    const bool held = _troupe.isHeld(fighter.slot);
    if (turn == Turn::Half && fighter->motion() == FallBack) {
        if (!held) fighter->changeMotion(RiseFromBack);
        return;
    }
    if (turn == Turn::Half && line.pattern > kLastMovingPattern) return;

    const Pattern& pattern = kPatterns[line.pattern];
    const bool knocks = line.pattern >= kFirstKnockingPattern;
    if (!held) fighter->changeMotion(fighter.isEnemy() ? pattern.enemy : pattern.party, !knocks);
    if (knocks) return;
    moveOnly(fighter, moveTo(halfOf(line.period), baseOf(fighter.slot) + Vec{pattern.offset, 0}));
}

// --- The rush

void Sparring::beginClash()
{
    setUpLines();
    for (const Fighter& fighter : _troupe.fighters()) {
        _bases[fighter.slot] = _troupe.battlePlaceOf(fighter.slot);
        fighter->stopAction();
        fighter->setPosition(_bases[fighter.slot]);
        fighter->changeMotion(motionsOf(*fighter.character).clash, true);
    }
}

void Sparring::stepClash()
{
    for (Beat& line : _lines) {
        advance(line);
    }
    for (const Fighter& fighter : _troupe.fighters()) {
        // Everybody shoves the one large boss, so they all move as one line.
        const int line = _troupe.facesLargeBoss() ? 0 : _troupe.lineOf(fighter.slot);
        const float shove = kPatterns[_lines[static_cast<std::size_t>(line)].pattern].shove;
        fighter->setPosition(fighter->position() + Vec{shove, 0});
    }
}

// --- Around a large boss

void Sparring::beginBossFight()
{
    _beats.clear();
    for (const Fighter& fighter : _troupe.fighters()) {
        _beats[fighter.slot] = {.period = randInt(20, 40)};
        if (fighter.isActing() || _troupe.isHeld(fighter.slot)) continue;
        if (isLargeBoss(*fighter.character)) {
            const bool dragon = _troupe.opponents().bossKind == battle::BossKind::Dragon;
            fighter->changeMotion(dragon ? motionsOf(*fighter.character).ready : Stand, true);
        } else if (fighter.slot == battle::kGuest) {
            pelt(fighter);
        } else {
            fighter->changeMotion(Run, true);
            moveOnly(fighter, sequence(wait(0.1f * static_cast<float>(fighter.slot)),
                                       followWith(fighter.character, Run, Ready)));
        }
    }
}

void Sparring::stepBossFight()
{
    for (const Fighter& fighter : _troupe.fighters()) {
        if (fighter.isActing() || fighter->motion() == Lunge || _troupe.isHeld(fighter.slot))
            continue;
        // Some attacks begin with a long step back.
        const Vec base = baseOf(fighter.slot);
        if (!fighter.isEnemy() && !fighter->hasActions() &&
            fighter->position().x < base.x - kFarthestDrift) {
            moveOnly(fighter, moveTo(0.2f, base - Vec{kFarthestDrift / 2, 0}));
        }

        Beat& beat = _beats[fighter.slot];
        if (++beat.step < beat.period) continue;
        beat.step = 0;
        isLargeBoss(*fighter.character) ? takeBossTurn(fighter, beat)
                                        : takeMemberTurn(fighter, beat);
    }
}

void Sparring::takeBossTurn(const Fighter& boss, Beat& beat)
{
    const auto pattern = static_cast<std::size_t>(randInt(0, 3));
    const Swing& motions = kBossSwings[rowOf(_troupe.opponents().bossKind)][pattern];
    beat.period = 2 * randInt(20, 40);
    swing(boss, motions.out, motions.back, -kSwingWays[pattern], beat.period);
}

// The boss's ordinary companions move as the members do.
void Sparring::takeMemberTurn(const Fighter& member, Beat& beat)
{
    if (member->motion() == FallBack) {
        beat.period = kRisingPeriod;
        return member->changeMotion(RiseFromBack);
    }
    if (member.slot == battle::kGuest) {
        beat.period = 1;
        return pelt(member);
    }

    const auto pattern = static_cast<std::size_t>(randInt(0, 3));
    const Swing& motions = kMemberSwings[pattern];
    if (motions.out == FallBack) {
        beat.period = randInt(10, 20);
        return member->changeMotion(FallBack);
    }
    beat.period = 2 * randInt(20, 40);
    swing(member, motions.out, motions.back, kSwingWays[pattern], beat.period);
}

// The guest stays behind and throws bombs, again and again, which only look dangerous.
void Sparring::pelt(const Fighter& guest)
{
    const Vec hand = guest->position() + Vec{guest->size().width / 2, guest->size().height / 10};
    guest->setThrowItem({Character::Bomb, hand, kPeltGoal, 40, 0.35f}, kPeltThrow);
    guest->soundFlag = false;
    guest->changeMotion(Throw);
}

// A motion on the way out, and another on the way back, unless something else has begun by then.
void Sparring::swing(const Fighter& fighter, int out, int back, float way, int period)
{
    const Vec base = baseOf(fighter.slot);
    fighter->changeMotion(out, true);
    moveOnly(fighter,
             sequence(moveTo(halfOf(period), base + Vec{way, 0}),
                      followWith(fighter.character, out, back), moveTo(halfOf(period), base)));
}
