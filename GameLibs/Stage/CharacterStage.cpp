#include "GameLibs/Stage/CharacterStage.h"

#include <utility>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/GameData/Records.h"
#include "GameLibs/Stage/Effects.h"

using CPPMyStd::randInt;
using namespace engine;

namespace {

bool isSelected(int slots, int slot)
{
    switch (slots) {
        case kEverybody:
            return true;
        case kOwnSide:
            return slot <= kGuestSlot;
        case kOwnMonsters:
            return slot > kHeroSlot && slot <= kGuestSlot;
        case kEnemySide:
            return slot > kGuestSlot;
        default:
            return slot == slots;
    }
}

// The splashes around the place where an item has landed.
struct Splash
{
    unsigned effect;
    int left;  // the reach from that place, in points
    int right;
    int firstDelay;  // frames until the first splash
    int soonest;     // frames between two splashes
    int latest;
};
// By Character::Item.
constexpr std::array<Splash, 4> kSplashes{{
    {},
    {},
    {Effect::kSplash, -100, 20, 6, 6, 10},
    {Effect::kCrumbs, -40, 40, 4, 3, 6},
}};
constexpr int kMeatSplashes = 10;
constexpr int kSplashHeight = 10;  // points above and below

constexpr float kSparkleDelay = 0.1f;  // seconds
constexpr int kSparkleZ = 11;

}  // namespace

// --- Characters

Character* CharacterStage::addCharacter(const Cast& cast)
{
    removeCharacter(cast.slot);
    Character* const character = add(make<Character>(*this, cast), cast.z);
    _characters[cast.slot] = character;
    sortCharaZOrder();
    return character;
}

void CharacterStage::removeCharacter(int slots)
{
    for (Character* const character : characters(slots)) {
        character->removeFromParent();
    }
    std::erase_if(_characters,
                  [slots](const auto& entry) { return isSelected(slots, entry.first); });
}

void CharacterStage::moveCharacter(int fromSlot, int toSlot)
{
    removeCharacter(toSlot);
    auto entry = _characters.extract(fromSlot);
    if (entry.empty()) return;
    entry.key() = toSlot;
    _characters.insert(std::move(entry));
}

Character* CharacterStage::getCharaData(int slot) const
{
    return valueAt(_characters, slot).get();
}

std::vector<Character*> CharacterStage::characters(int slots) const
{
    std::vector<Character*> selected;
    for (const auto& [slot, character] : _characters) {
        if (character && isSelected(slots, slot)) selected.push_back(character.get());
    }
    return selected;
}

void CharacterStage::setCharaMotion(int slots, int motion, bool loop, int next, bool nextLoops)
{
    for (Character* const character : characters(slots)) {
        character->changeMotion(motion, loop, next, nextLoops);
    }
}

void CharacterStage::charaStopAction(int slots)
{
    for (const auto& [slot, character] : _characters) {
        const bool leaves = slot > kReplaced && slot < kReplaced + kGuestSlot;
        if (!character || !isSelected(slots, slot) || (leaves && slots == kEverybody)) continue;
        character->stopAction();
    }
}

void CharacterStage::setCharaIntervalRepeatMotionRand(int slots, int motion, int least, int most)
{
    for (Character* const character : characters(slots)) {
        character->intervalRepeatMotionRand(motion, least, most);
    }
}

void CharacterStage::setCharaMoveWithScrollFlg(int slots, bool moves)
{
    for (Character* const character : characters(slots)) {
        character->moveWithScroll = moves;
    }
}

// Of two characters, the lower one is nearer. One pass a frame, so that none jumps forward.
void CharacterStage::sortCharaZOrder()
{
    const std::vector<Character*> all = characters();
    for (std::size_t i = 0; i < all.size(); ++i) {
        for (std::size_t j = i + 1; j < all.size(); ++j) {
            Character& a = *all[i];
            Character& b = *all[j];
            const bool aIsNearer = a.position().y <= b.position().y;
            const int near = aIsNearer ? a.z() : b.z();
            const int far = aIsNearer ? b.z() : a.z();
            if (near >= far) continue;
            const int z = a.z();
            a.setZ(b.z());
            b.setZ(z);
        }
    }
}

// --- Effects

void CharacterStage::addEffect(unsigned effect, Vec at, int z, bool flip)
{
    add(Effect::create(effect, at, flip), z);
}

void CharacterStage::addEffectSac(unsigned effect, Vec at, int z, bool flip)
{
    add(EffectSac::create(effect, at, flip), z);
}

// --- Thrown items

void CharacterStage::setEffectDrink(Vec at, int splashes)
{
    _thrown[Character::Drink] = {Landed::Yes, at, splashes, kSplashes[Character::Drink].firstDelay};
}

void CharacterStage::setEffectMeat(Vec at)
{
    _thrown[Character::Meat] = {Landed::Yes, at, kMeatSplashes,
                                kSplashes[Character::Meat].firstDelay};
}

void CharacterStage::setEffectKirakira(Node& item)
{
    item.run(sequence(wait(kSparkleDelay), call(this, [this, &item] {
                          addEffect(Effect::kSparkle, item.position(), kSparkleZ);
                      })));
}

void CharacterStage::splashItems()
{
    for (const int item : {Character::Drink, Character::Meat}) {
        Thrown& thrown = _thrown[item];
        if (thrown.landed != Landed::TakesEffect || --thrown.countdown > 0) continue;
        const Splash& splash = kSplashes[item];
        int count = randInt(1, 2);
        if (thrown.splashes < count) {
            thrown.landed = Landed::No;
            count = thrown.splashes;
        }
        for (int i = 0; i < count; ++i) {
            const auto x = static_cast<float>(randInt(splash.left, splash.right));
            const auto y = static_cast<float>(randInt(-kSplashHeight, kSplashHeight));
            addEffect(splash.effect, thrown.at + Vec{x, y}, kSplashZ);
        }
        thrown.splashes -= count;
        thrown.countdown = randInt(splash.soonest, splash.latest);
    }
}
