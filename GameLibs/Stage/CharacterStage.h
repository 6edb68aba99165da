#pragma once

#include <array>
#include <map>
#include <vector>

#include "GameLibs/Stage/Character.h"

// Several characters at once, where a function takes `slots`; any other number is that slot.
enum Slots : int {
    kEverybody = -1,
    kOwnSide = -2,      // the hero and the party
    kOwnMonsters = -3,  // the party
    kEnemySide = -4,
    kAllButHero = -5,
};
// Added to the slot of a member that leaves while another one comes. Orders to everybody don't stop
// it.
inline constexpr int kReplaced = 2000;

// Where animated characters stand and effects burst: the presentation layer, and the band of the
// loading screen. Its places count from its middle. Slot 0 is the hero's, 1 to 5 are the party's,
// and from 6 on come the enemies.
class CharacterStage : public engine::Layer
{
public:
    // --- Characters

    // Whoever was in the slot goes.
    Character* addCharacter(const Cast& cast);
    void removeCharacter(int slots);
    void moveCharacter(int fromSlot, int toSlot);
    // Nothing when the slot is empty.
    Character* getCharaData(int slot) const;
    // In the order of their slots.
    std::vector<Character*> characters(int slots = kEverybody) const;

    // As Character::changeMotion().
    void setCharaMotion(int slots, int motion, bool loop = false, int next = Motion::Stand,
                        bool nextLoops = true);
    void charaStopAction(int slots);
    void charaPauseActions();
    void charaResumeActions();
    // How fast all animations play here, also those that are still to come.
    void setAllSpeedFactor(float factor);
    float speedFactor() const { return _speed; }

    // --- Effects (Effects.h)

    void addEffect(unsigned effect, engine::Vec at, int z, bool flip = false);
    void addEffectSac(unsigned effect, engine::Vec at, int z, bool flip = false);
    // All of the larger ones.
    void removeEffect();

    // --- Thrown items. They land, and a battle says when a drink or meat takes effect; it splashes
    // until it's used up.

    enum class Landed { No, Yes, TakesEffect };
    Landed landed(Character::Item item) const { return _thrown[item].landed; }
    void setLanded(Character::Item item, Landed landed) { _thrown[item].landed = landed; }
    void setEffectDrink(engine::Vec at, int splashes);
    void setEffectMeat(engine::Vec at);
    bool hasHit = false;  // with the hero's bomb, until the battle has seen it

    // --- Once a frame

    // Who stands nearer covers the others.
    void sortCharaZOrder();
    void splashItems();

private:
    struct Thrown
    {
        Landed landed = Landed::No;
        engine::Vec at;
        int splashes = 0;
        int countdown = 0;
    };

    std::map<int, engine::Weak<Character>> _characters;  // by slot
    std::array<Thrown, 4> _thrown;                       // by item
    float _speed = 1;
};
