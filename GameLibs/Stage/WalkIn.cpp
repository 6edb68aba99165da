#include "GameLibs/Stage/WalkIn.h"

#include "GameLibs/Stage/PartyScenes.h"

using namespace engine;

namespace {

constexpr Vec kHeroStart{-260, 6};
constexpr Vec kAttendantStart{135, 6};
constexpr float kWalkDistance = 150;
constexpr float kWalkSeconds = 1;

constexpr Vec kMemberStarts[] = {{-340, 10}, {215, 10}, {-390, 10}, {265, 10}};
constexpr float kMemberDistance = 200;
constexpr float kMemberDelaySeconds = 3.2f;
constexpr float kMemberWalkSeconds = 0.8f;

// Walks `distance` points in the direction that the character faces, and then idles.
void walk(Character* character, float delay, float seconds, float distance,
          void (Character::*idle)())
{
    character->changeMotion(Motion::Walk, true);
    character->run(sequence(wait(delay),
                            moveBy(seconds, {character->facesLeft() ? -distance : distance, 0}),
                            call(character, [character, idle] { (character->*idle)(); })));
}

}  // namespace

bool walkIn(CharacterStage& stage, const WalkIn& pair)
{
    if (stage.getCharaData(pair.heroSlot) || stage.getCharaData(pair.attendantSlot)) return false;
    stage.removeCharacter(kEverybody);
    addAttendants(stage, pair);
    return true;
}

void walkInHero(CharacterStage& stage, int slot, float delay, int z)
{
    Character* const hero =
        stage.addCharacter({.id = Cast::kHero, .slot = slot, .at = kHeroStart, .z = z});
    walk(hero, delay, kWalkSeconds, kWalkDistance, &Character::runRandActionWithoutMove);
}

void addAttendants(CharacterStage& stage, const WalkIn& pair)
{
    const bool isSmith = pair.attendant == attendant::kSmith;
    walkInHero(stage, pair.heroSlot, pair.delay, pair.z);
    Character* const other =
        stage.addCharacter({.id = pair.attendant,
                            .slot = pair.attendantSlot,
                            .at = kAttendantStart,
                            .z = pair.z,
                            .facesLeft = true,
                            .weapon = isSmith ? attendant::kSmithWeapon : pair.weapon});
    walk(other, pair.delay, kWalkSeconds, kWalkDistance,
         isSmith ? &Character::runRandActionWithoutMovePrivateAruyaumu
                 : &Character::runRandActionWithoutMove);
}

void walkInParty(CharacterStage& stage, int firstSlot)
{
    for (int place = 0; place < _PartyData::kPlaces; ++place) {
        const _UserMonsterData& monster = partyMonsterAt(place);
        if (monster.monsterId == 0) continue;
        Character* const member = stage.addCharacter({.id = shownMonster(monster),
                                                      .slot = firstSlot + place,
                                                      .at = kMemberStarts[place],
                                                      .z = 1,
                                                      .facesLeft = place % 2 == 1});
        walk(member, kMemberDelaySeconds, kMemberWalkSeconds, kMemberDistance,
             &Character::runRandAction);
    }
}
