#include "Classes/Battle/Show/Troupe.h"

#include <algorithm>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/Reply.h"
#include "GameLibs/GameData/Records.h"
#include "GameLibs/Stage/Formation.h"
#include "engine/Display.h"
#include "engine/Files.h"

using battle::kFirstEnemySlot;
using battle::kFirstMonster;
using battle::kGuest;
using battle::kHero;
using CPPMyStd::randInt;
using namespace engine;

namespace {

using namespace body;

constexpr int kLargestFormation = 5;
constexpr int kLastEnemySlot = kReplaced - 1;
constexpr Vec kFeet{0, Character::CHARA_CORRECT_POSITIONY};

constexpr float kPartyLineX = -80;
constexpr float kEnemyLineX = -40;
constexpr float kStackGap = 10;  // between characters that share a line
// Characters on a shared line also step back from their opponent, or the first would hide the rest.
constexpr float kStepBack = 35;
constexpr int kStackColumns = 3;
constexpr float kStepOut = 4;  // before the nearest of them, for a blow
constexpr float kStepOutSeconds = 0.3f;

constexpr float kBossX = -70;
constexpr Vec kFernandPlace{-50, 10 + Character::CHARA_CORRECT_POSITIONY};

constexpr float kChaosX = -160;
constexpr Vec kBlowWay{-200, 150};
constexpr Vec kAwayPlace{-300, 0};

constexpr float kThrowSeconds = 0.5f;
constexpr float kHeroThrowHeight = 50;
constexpr float kMemberThrowHeight = 80;
constexpr Vec kDrinkGoal{0, 0};
constexpr Vec kBeanGoal{60, 0};
constexpr Vec kRevivalGoal{-30, 0};
enum ThrowId { kFirstDrinkThrow = 201, kRevivalThrow = 220, kBeanThrow = 240 };

constexpr unsigned kDustEffect = 0;
constexpr unsigned kUltimateReadyEffect = 14;
constexpr int kEffectZ = 10;

std::vector<std::vector<std::vector<int>>> initCharaBasePosition()
{
    const std::string text = files::readResource("battleLineList.txt").value_or("");
    std::vector<std::vector<std::vector<int>>> table;
    const Row lines(text, "\n");
    for (std::size_t line = 0; line < lines.size(); ++line) {
        const Row fields = lines.list(line, "\t");
        table.emplace_back();
        for (std::size_t field = 0; field < fields.size(); ++field) {
            table.back().push_back(fields.numbers(field, ":"));
        }
    }
    return table;
}

// What the large bosses have of their own.
struct LargeBoss
{
    int body;
    BodyMotions motions;
    Vec entrance;        // as entranceOf()
    Vec partyPlaces[5];  // from which members 1 to 5 fight it
};
// From the Dragon to the Fernand.
// clang-format off
constexpr LargeBoss kLargeBosses[] = {
    {kDragon, {4, 5, 5, 8, 9, 6, 7}, {0, -20},
     {{-65, -80}, {0, -80}, {-20, -50}, {-80, -50}, {-120, -40}}},
    {kGolem, {4, 2, 2, 5, 8, 8, 9}, {0, -20},
     {{0, -100}, {-30, -85}, {-45, -50}, {-30, -10}, {-130, -60}}},
    {kVajura, {2, 3, 3, 4, 6, 6, 7}, {30, 0},
     {{0, -100}, {-50, -80}, {-75, -40}, {-55, -20}, {-130, -50}}},
    {kFernand, {3, 2, 2, 4, 7, 7, 8}, {30, 20},
     {{0, -80}, {-40, -65}, {-55, -5}, {-40, 15}, {-130, -60}}},
};
// clang-format on

// Null for an ordinary body.
const LargeBoss* findLargeBoss(int body)
{
    const auto* const boss = std::ranges::find(kLargeBosses, body, &LargeBoss::body);
    return boss != std::end(kLargeBosses) ? boss : nullptr;
}

// How far from its place in the formation an enemy waits until the scroll brings it in.
Vec entranceOf(int body, bool bossStage)
{
    const float width = display().windowSize().width;
    const LargeBoss* const boss = findLargeBoss(body);
    return boss ? boss->entrance : Vec{bossStage ? width / 2 : width, 0};
}

Vec chestOf(const Character& character)
{
    return character.position() + Vec{character.size().width / 2, character.size().height / 2};
}

float randomBetween(int lowest, int highest)
{
    return static_cast<float>(randInt(lowest, highest));
}

}  // namespace

bool Fighter::isStriking() const
{
    using namespace Motion;
    const int motion = character->motion();
    return motion == Leap || (motion >= UndeadAttack && motion <= MachineAttack) ||
           (motion >= UndeadStrongAttack && motion <= MachineStrongAttack);
}

bool Fighter::isActing() const
{
    const int motion = character->motion();
    return !isEnemy() && (isStriking() || motion == Motion::Throw || motion == Motion::HeroThrow);
}

const BodyMotions& motionsOf(const Character& character)
{
    using namespace Motion;
    static constexpr BodyMotions kOrdinary{Ready, March, Cheer, Lunge, Clash, FallBack, FallBack};
    const LargeBoss* const boss = findLargeBoss(character.kind());
    return boss ? boss->motions : kOrdinary;
}

bool isLargeBoss(const Character& character)
{
    return findLargeBoss(character.kind()) != nullptr;
}

Action moveToX(float seconds, float x)
{
    return change(seconds, [x](Node& node) -> Change {
        return [x, start = node.position().x](Node& moved, float part) {
            moved.setPosition(start + (x - start) * part, moved.position().y);
        };
    });
}

Action followWith(Character* character, int motion, int next)
{
    return call(character, [character, motion, next] {
        if (character->motion() == motion && next != motion) character->changeMotion(next, true);
    });
}

Troupe::Troupe(ViewAnime& stage) : _stage(stage), _battleLines(initCharaBasePosition())
{
}

// --- The characters

void Troupe::addEnemies(const battle::Stage& opponents)
{
    _opponents = opponents;
    _stage.removeCharacter(kEnemySide);
    const int count = static_cast<int>(opponents.enemies.size());
    const int formation = std::min(count, kLargestFormation);
    for (int i = 0; i < count; ++i) {
        const unsigned id = opponents.enemies[static_cast<std::size_t>(i)].monsterId;
        const int kind = MasterData::getInstance().monsters.find(id).presentation;
        const int index = std::min(i, formation - 1);
        _stage.addCharacter(
            {.id = id,
             .slot = kFirstEnemySlot + i,
             .at = getCharaBasePosition(formation, index, Spread::Wide, Side::Right) +
                   entranceOf(kind, opponents.bossKind != battle::BossKind::None),
             .z = getCharaZOrder(formation, index) - 1,
             .facesLeft = true});
    }
}

std::vector<Fighter> Troupe::between(int firstSlot, int lastSlot) const
{
    std::vector<Fighter> found;
    for (int slot = firstSlot; slot <= lastSlot; ++slot) {
        Character* const character = _stage.getCharaData(slot);
        if (!character && slot >= kFirstEnemySlot) break;
        if (character && !lookOf(slot).blownAway) found.push_back({slot, character});
    }
    return found;
}

std::vector<Fighter> Troupe::party() const
{
    return between(kFirstMonster, kGuest);
}

std::vector<Fighter> Troupe::enemies() const
{
    return between(kFirstEnemySlot, kLastEnemySlot);
}

std::vector<Fighter> Troupe::fighters() const
{
    return between(kFirstMonster, kLastEnemySlot);
}

std::vector<Fighter> Troupe::ownSide() const
{
    return between(kHero, kGuest);
}

// --- Places

// Members who are blown away keep their place. A sixth enemy shares that of the fifth.
Troupe::Rank Troupe::rankOf(int slot) const
{
    int members = 0;
    int membersBefore = 0;
    for (int member = kFirstMonster; member <= kGuest; ++member) {
        if (!_stage.getCharaData(member)) continue;
        ++members;
        membersBefore += member < slot;
    }
    int foes = 0;
    while (foes < kLargestFormation && _stage.getCharaData(kFirstEnemySlot + foes)) {
        ++foes;
    }
    members = std::max(members, 1);
    foes = std::max(foes, 1);
    if (slot < kFirstEnemySlot) return {std::min(membersBefore, members - 1), members, foes};
    return {std::min(slot - kFirstEnemySlot, foes - 1), foes, members};
}

int Troupe::lineOf(const Rank& rank) const
{
    const auto at = [](const auto& list, int index) -> const auto& {
        static const std::decay_t<decltype(list[0])> kNone{};
        return index < std::ssize(list) ? list[static_cast<std::size_t>(index)] : kNone;
    };
    const int line = at(at(at(_battleLines, rank.opponents - 1), rank.own - 1), rank.index);
    return std::clamp(line, 1, std::min(rank.own, rank.opponents)) - 1;
}

int Troupe::lineOf(int slot) const
{
    return lineOf(rankOf(slot));
}

// The smaller side has one character on each line; those of the larger side that share a line are
// stacked.
Vec Troupe::battlePlaceOf(int slot) const
{
    const Character* const character = _stage.getCharaData(slot);
    if (slot >= kFirstEnemySlot && character && isLargeBoss(*character)) {
        return character->kind() == kFernand ? kFernandPlace : Vec{kBossX, character->position().y};
    }
    if (slot < kFirstEnemySlot && facesLargeBoss()) {
        return kLargeBosses[rowOf(_opponents.bossKind)].partyPlaces[slot - kFirstMonster];
    }

    const Rank rank = rankOf(slot);
    const int line = lineOf(rank);
    float stacked = 0;
    for (int other = 0; other < rank.own; ++other) {
        if (other == rank.index || lineOf({other, rank.own, rank.opponents}) != line) continue;
        stacked += other < rank.index ? kStackGap / 2 : -kStackGap / 2;
    }
    const int lines = std::min(rank.own, rank.opponents);
    const float y = getCharaBasePosition(lines, line, Spread::Wide).y + stacked;
    return Vec{(slot < kFirstEnemySlot ? kPartyLineX : kEnemyLineX) + stackOffsetOf(slot), y} +
           kFeet;
}

float Troupe::stackOffsetOf(int slot) const
{
    if (facesLargeBoss()) return 0;
    const Rank rank = rankOf(slot);
    int inFront = 0;
    for (int other = 0; other < rank.index; ++other) {
        inFront += lineOf({other, rank.own, rank.opponents}) == lineOf(rank);
    }
    const float way = kStepBack * static_cast<float>(inFront % kStackColumns);
    return slot < kFirstEnemySlot ? -way : way;
}

Vec Troupe::restingPlaceOf(int slot) const
{
    const Rank rank = rankOf(slot);
    const Side side = slot < kFirstEnemySlot ? Side::Left : Side::Right;
    return getCharaBasePosition(rank.own, rank.index, Spread::Wide, side) + kFeet;
}

// --- Motions of one character

void Troupe::play(int slot, int motion, bool loop)
{
    if (Character* const character = _stage.getCharaData(slot))
        character->changeMotion(motion, loop);
}

void Troupe::gestureOfHero(int motion, bool loop)
{
    const Fighter leader{kHero, hero()};
    if (leader.character && !leader.isActing() && !isStone(kHero))
        leader->changeMotion(motion, loop);
}

void Troupe::strike(int member)
{
    Character* const character = _stage.getCharaData(member);
    if (!character) return;
    character->stopAction();
    character->changeMotion(character->attackMotion());
    if (!character->facesLeft() && !facesLargeBoss()) stepOut({member, character});
}

// Moves the member before the others on its line, so that the player sees who strikes.
void Troupe::stepOut(const Fighter& member)
{
    const Vec place = battlePlaceOf(member.slot);
    const float frontX = place.x - stackOffsetOf(member.slot);
    Vec front{std::max(frontX, member->position().x), place.y};
    bool isAlone = true;
    for (const Fighter& other : party()) {
        if (other.slot == member.slot || lineOf(other.slot) != lineOf(member.slot)) continue;
        front.y = std::min(front.y, battlePlaceOf(other.slot).y - kStepOut);
        isAlone = false;
    }
    if (!isAlone) member->run(moveBy(kStepOutSeconds, front - member->position()), kFootworkTag);
}

void Troupe::chaosAction(int member)
{
    Character* const character = _stage.getCharaData(member);
    if (!character || Fighter{member, character}.isStriking()) return;
    character->setPosition(kChaosX, character->position().y);
    character->setDirection(true);
    strike(member);
}

void Troupe::throwItem(int member, int item, Vec end, int id, int motion)
{
    Character* const character = _stage.getCharaData(member);
    if (!character) return;
    const float height = member == kHero ? kHeroThrowHeight : kMemberThrowHeight;
    character->setThrowItem({item, chestOf(*character), end, height, kThrowSeconds}, id);
    character->soundFlag = true;
    character->changeMotion(motion);
}

void Troupe::throwDrink(int member)
{
    throwItem(member, Character::Drink, kDrinkGoal, kFirstDrinkThrow + member, Motion::Throw);
}

void Troupe::throwBean(bool heals)
{
    throwItem(kHero, heals ? Character::Drink : Character::Bomb, kBeanGoal, kBeanThrow,
              Motion::HeroThrow);
}

void Troupe::useRevivalItem()
{
    throwItem(kHero, Character::Meat, kRevivalGoal, kRevivalThrow, Motion::Throw);
}

void Troupe::announce(int slot)
{
    Character* const character = _stage.getCharaData(slot);
    if (!character) return;
    if (!Fighter{slot, character}.isActing()) character->changeMotion(Motion::Cheer);
    if (slot == kHero || slot >= kFirstEnemySlot) return;
    _stage.addEffect(kUltimateReadyEffect, chestOf(*character), kEffectZ);
}

// --- Motions of whole sides. A member's attack or throw goes on: the rules wait for its hit.

void Troupe::standStill()
{
    for (const Fighter& fighter : fighters()) {
        if (!fighter.isActing()) fighter->changeMotion(Motion::Stand, true);
    }
}

void Troupe::getReady(bool enemiesToo)
{
    for (const Fighter& fighter : enemiesToo ? fighters() : party()) {
        if (fighter.isActing() || isStone(fighter.slot)) continue;
        fighter->changeMotion(motionsOf(*fighter.character).ready, true);
    }
}

void Troupe::enemyDown()
{
    standStill();
    for (const Fighter& enemy : enemies()) {
        enemy->changeMotion(motionsOf(*enemy.character).staggered);
    }
}

void Troupe::playerDown()
{
    for (const Fighter& member : party()) {
        if (!member.isActing() && !isStone(member.slot)) member->changeMotion(Motion::FallBack);
    }
    // An enemy's lunge ends by itself.
    for (const Fighter& enemy : enemies()) {
        if (enemy->motion() != motionsOf(*enemy.character).blow) {
            enemy->changeMotion(Motion::Stand, true);
        }
    }
}

// --- Lasting state

void Troupe::setEnemiesCharging(bool charging)
{
    _enemiesCharging = charging;
    if (!charging || _beatStopped) return;
    for (const Fighter& enemy : enemies()) {
        const Character& body = *enemy.character;
        const int motion = isLargeBoss(body) ? motionsOf(body).ready : Motion::Charge;
        if (enemy->motion() != motion) enemy->changeMotion(motion, true);
    }
}

const Troupe::Look& Troupe::lookOf(int slot) const
{
    static const Look kWell;
    if (slot < kHero || slot > kGuest) return kWell;
    const Look& look = _looks[static_cast<std::size_t>(slot)];
    return look.character.get() == _stage.getCharaData(slot) ? look : kWell;
}

void Troupe::setAilments(int member, bool stone, bool blownAway, bool confused)
{
    Character* const character = _stage.getCharaData(member);
    if (!character) return;
    Look& look = _looks[static_cast<std::size_t>(member)];
    if (look.character.get() != character) look = {.character = character, .placeBeforeBlow = {}};

    if (stone && !look.stone) character->stopActions(kFootworkTag);
    // Starting the motion anew at each step holds it on its first frame.
    if (stone && !Fighter{member, character}.isActing()) character->changeMotion(Motion::Stand);
    if (look.confused && !confused) character->setDirection(false);
    if (blownAway != look.blownAway) blowAway(look, blownAway);
    if (blownAway && !character->hasActions()) character->setPosition(kAwayPlace);
    look.stone = stone;
    look.blownAway = blownAway;
    look.confused = confused;
}

void Troupe::blowAway(Look& look, bool away)
{
    Character& character = *look.character.get();
    character.stopAction();
    character.setDirection(false);
    if (away) {
        look.placeBeforeBlow = character.position();
        character.changeMotion(Motion::FallBack);
        character.run(moveBy(0.3f, kBlowWay));
        return;
    }
    character.setPosition(kAwayPlace.x, look.placeBeforeBlow.y);
    character.changeMotion(Motion::Run, true);
    character.run(sequence(moveTo(0.5f, look.placeBeforeBlow),
                           followWith(&character, Motion::Run, Motion::Stand)),
                  kFootworkTag);
}

bool Troupe::isHeld(int slot) const
{
    return slot >= kFirstEnemySlot ? _enemiesCharging : isStone(slot);
}

bool Troupe::isStone(int slot) const
{
    return lookOf(slot).stone;
}

// --- Each step of the fight

void Troupe::setEffectSmoke()
{
    if (--_smokeSteps > 0) return;
    _smokeSteps = randInt(5, 20);
    for (int puffs = randInt(2, 4); puffs > 0; --puffs) {
        _stage.addEffect(kDustEffect, {randomBetween(-60, 60), randomBetween(-40, 40)}, kEffectZ);
    }
}

void Troupe::ardyMotionUpdate(long long lead)
{
    if (--_heroMotionSteps > 0) return;
    _heroMotionSteps = randInt(30, 50);
    setLeaderMotion(lead);
}

void Troupe::setLeaderMotion(long long lead)
{
    const int worry = randInt(lead < 0 ? -10 : -50, lead > 0 ? 10 : 50);
    gestureOfHero(worry < 0 ? Motion::Nod : Motion::Fret);
}
