#pragma once

#include <array>
#include <vector>

#include "Classes/Battle/Rules/Lineup.h"
#include "GameLibs/Stage/ViewAnime.h"

// A character and its slot on the stage.
struct Fighter
{
    int slot;
    Character* character;

    Character* operator->() const { return character; }
    bool isEnemy() const { return slot >= battle::kFirstEnemySlot; }
    // In an attack of its tribe; isActing() counts a throw as well.
    bool isStriking() const;
    bool isActing() const;
};

// The motions that each body has for a purpose: the large bosses number theirs apart.
struct BodyMotions
{
    int ready;
    int appearance;
    int triumph;
    int blow;
    int clash;
    int staggered;
    int defeat;
};
const BodyMotions& motionsOf(const Character& character);
bool isLargeBoss(const Character& character);

// Moves a character evenly to `x`, and keeps the character's height on the stage.
engine::Action moveToX(float seconds, float x);
// Loops `next` if the character still plays `motion`: an attack begun meanwhile goes on.
engine::Action followWith(Character* character, int motion, int next);
// The tag of the moves by which a fight keeps a character near its place; a new one ends the old.
inline constexpr int kFootworkTag = 1;

// The characters of a battle: their slots, their places, and the motions that the rules' events
// start. A slot without a character does nothing.
class Troupe
{
public:
    explicit Troupe(ViewAnime& stage);

    ViewAnime& stage() const { return _stage; }

    // --- The characters

    // Replaces the enemies with those of this stage. They wait to the right until the scroll brings
    // them in.
    void addEnemies(const battle::Stage& opponents);
    const battle::Stage& opponents() const { return _opponents; }
    bool facesLargeBoss() const { return battle::isLarge(_opponents.bossKind); }

    Character* hero() const { return _stage.getCharaData(battle::kHero); }
    // These four lists leave out members who are blown away.
    std::vector<Fighter> party() const;  // slots 1 to 5
    std::vector<Fighter> enemies() const;
    std::vector<Fighter> fighters() const;  // both
    std::vector<Fighter> ownSide() const;   // the hero and the party

    // --- Places

    // The battle line, from 0, on which this slot meets its opponents.
    int lineOf(int slot) const;
    // The slot's place on that line, or around a large boss.
    engine::Vec battlePlaceOf(int slot) const;
    // The x of that place minus the x of the line's first character on the same side, in points.
    float stackOffsetOf(int slot) const;

    // The slot's place while the sides stand apart, between two fights.
    engine::Vec restingPlaceOf(int slot) const;

    // --- Motions of one character

    void strike(int member);       // ends in Character::hasHit
    void chaosAction(int member);  // the same, against the own side
    void throwDrink(int member);   // ends in Character::drinkStarted
    // The hero's special: a bean that ends in landed(Character::Bomb), or one that heals.
    void throwBean(bool heals);
    void useRevivalItem();  // ends in CharacterStage::landed(Character::Meat)
    // A member's charge is full, or an enemy is about to act.
    void announce(int slot);
    // Plays the motion unless the hero attacks, throws or is stone.
    void gestureOfHero(int motion, bool loop = false);
    void play(int slot, int motion, bool loop = false);

    // --- Motions of whole sides

    void standStill();
    void getReady(bool enemiesToo);
    void enemyDown();
    void playerDown();

    // --- Lasting state. Setting the same value again changes nothing, so each step may set all.

    // While the beat is stopped, for a special, nobody spars.
    void beatStop(bool stopped) { _beatStopped = stopped; }
    bool isBeatStopped() const { return _beatStopped; }
    void setEnemiesCharging(bool charging);
    void setAilments(int member, bool stone, bool blownAway, bool confused);
    // Whether sparring must leave the motion alone: the character is stone, or charges a blow.
    bool isHeld(int slot) const;
    bool isStone(int slot) const;

    // --- Each step of the fight itself

    void setEffectSmoke();
    // Now and then the hero nods or frets; `lead` is the party's hit points less the enemy's.
    void ardyMotionUpdate(long long lead);
    // The hero's next nod comes after so many steps.
    void delayHeroMotion(int steps) { _heroMotionSteps = steps; }

private:
    // The ailments that a member's character shows. Another character in the slot starts afresh.
    struct Look
    {
        engine::Weak<Character> character;
        bool stone = false;
        bool blownAway = false;
        bool confused = false;
        engine::Vec placeBeforeBlow;
    };
    // The slot's place among those of its side, and the sizes of both sides.
    struct Rank
    {
        int index = 0;
        int own = 0;
        int opponents = 0;
    };

    std::vector<Fighter> between(int firstSlot, int lastSlot) const;
    const Look& lookOf(int slot) const;
    Rank rankOf(int slot) const;
    int lineOf(const Rank& rank) const;
    void stepOut(const Fighter& member);
    void throwItem(int member, int item, engine::Vec end, int id, int motion);
    void blowAway(Look& look, bool away);
    void setLeaderMotion(long long lead);

    ViewAnime& _stage;
    battle::Stage _opponents;
    // By opponents - 1, own - 1 and index: the line, from 1.
    std::vector<std::vector<std::vector<int>>> _battleLines;
    std::array<Look, battle::kMembers> _looks;
    bool _beatStopped = false;
    bool _enemiesCharging = false;
    int _smokeSteps = 1;
    int _heroMotionSteps = 30;
};
