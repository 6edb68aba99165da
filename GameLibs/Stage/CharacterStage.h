#pragma once

#include <array>
#include <map>
#include <vector>

#include "GameLibs/Stage/Character.h"

// A character's slot: the hero's, 1 to 4 for the party, the guest's, and from there on the
// enemies'.
inline constexpr int kHeroSlot = 0;
inline constexpr int kGuestSlot = 5;

// Groups of characters, for functions that take `slots`. Any other number means that one slot.
enum : int {
    kEverybody = -1,
    kOwnSide = -2,      // the hero, the party and the guest
    kOwnMonsters = -3,  // the party and the guest
    kEnemySide = -4,
};
// Added to the slot of a member that leaves while another comes in. charaStopAction(kEverybody)
// doesn't stop such a member.
inline constexpr int kReplaced = 2000;

// A layer for characters and effects: the base of ViewAnime and of the loading screen's band.
// Positions count from its middle.
class CharacterStage : public engine::Layer
{
public:
    // --- Characters

    // Replaces the character in the cast's slot.
    Character* addCharacter(const Cast& cast);
    void removeCharacter(int slots);
    void moveCharacter(int fromSlot, int toSlot);
    // Returns null when the slot is empty.
    Character* getCharaData(int slot) const;
    // Returns the characters in the order of their slots.
    std::vector<Character*> characters(int slots = kEverybody) const;

    // As Character::changeMotion().
    void setCharaMotion(int slots, int motion, bool loop = false, int next = Motion::Stand,
                        bool nextLoops = true);
    // As Character::intervalRepeatMotionRand(); the pauses are in tenths of a second.
    void setCharaIntervalRepeatMotionRand(int slots, int motion, int least, int most);
    void setCharaMoveWithScrollFlg(int slots, bool moves);
    void charaStopAction(int slots);

    // --- Effects (Effects.h)

    void addEffect(unsigned effect, engine::Vec at, int z, bool flip = false);
    void addEffectSac(unsigned effect, engine::Vec at, int z, bool flip = false);

    // --- Thrown items: the hero's bomb, drinks and the meat. The battle decides when a landed
    // drink or meat takes effect; the item then splashes until it is used up.

    enum class Landed { No, Yes, TakesEffect };
    Landed landed(Character::Item item) const { return _thrown[item].landed; }
    void setLanded(Character::Item item, Landed landed) { _thrown[item].landed = landed; }
    void setEffectDrink(engine::Vec at, int splashes);
    void setEffectMeat(engine::Vec at);
    // Shows one sparkle where a flying item is a moment later.
    void setEffectKirakira(engine::Node& item);
    static constexpr int kSplashZ = 10;
    void forgetThrows() { _thrown = {}; }

    // --- To be called once a frame

    // Draws characters that stand lower in front of the others.
    void sortCharaZOrder();
    void splashItems();

private:
    struct Thrown
    {
        Landed landed = Landed::No;
        engine::Vec at;
        int splashes = 0;   // still to come
        int countdown = 0;  // frames until the next splash
    };

    std::map<int, engine::Weak<Character>> _characters;  // by slot
    std::array<Thrown, 4> _thrown;                       // by item
};
