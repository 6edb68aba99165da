#include "GameLibs/Stage/WalkIn.h"

#include "GameLibs/Stage/PartyScenes.h"
#include "GameLibs/UserData/PartyRules.h"
#include "GameLibs/UserData/UserData.h"

using namespace engine;

namespace {

constexpr Vec kHeroStart{-260, 6};
constexpr Vec kAttendantStart{135, 6};
constexpr float kWay = 150;
constexpr float kWalkSeconds = 1;
constexpr unsigned kHammer = 31;  // image number

constexpr Vec kMemberStarts[] = {{-340, 10}, {215, 10}, {-390, 10}, {265, 10}};
constexpr float kMemberWay = 200;
constexpr float kMemberDelay = 3.2f;
constexpr float kMemberWalkSeconds = 0.8f;

// Walks `way` points in the direction that the character faces, and then idles.
void walk(Character* character, float delay, float seconds, float way, void (Character::*idle)())
{
    character->changeMotion(Motion::Walk, true);
    character->run(sequence(wait(delay), moveBy(seconds, {character->facesLeft() ? -way : way, 0}),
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

void addAttendants(CharacterStage& stage, const WalkIn& pair)
{
    const bool isSmith = pair.attendant == attendant::kSmith;
    Character* const hero = stage.addCharacter(
        {.id = Cast::kHero, .slot = pair.heroSlot, .at = kHeroStart, .z = pair.z});
    Character* const other = stage.addCharacter({.id = pair.attendant,
                                                 .slot = pair.attendantSlot,
                                                 .at = kAttendantStart,
                                                 .z = pair.z,
                                                 .facesLeft = true,
                                                 .weapon = isSmith ? kHammer : pair.weapon});
    walk(hero, pair.delay, kWalkSeconds, kWay, &Character::runRandActionWithoutMove);
    walk(other, pair.delay, kWalkSeconds, kWay,
         isSmith ? &Character::runRandActionWithoutMovePrivateAruyaumu
                 : &Character::runRandActionWithoutMove);
}

void walkInParty(CharacterStage& stage, int firstSlot)
{
    const UserData& user = UserData::getInstance();
    for (int place = 0; place < _PartyData::kPlaces; ++place) {
        const int uniqueId = user.parties.data().row()[static_cast<std::size_t>(place)];
        const _UserMonsterData& monster = user.monsters.find(memberIn(uniqueId));
        if (monster.monsterId == 0) continue;
        Character* const member = stage.addCharacter({.id = shownMonster(monster),
                                                      .slot = firstSlot + place,
                                                      .at = kMemberStarts[place],
                                                      .z = 1,
                                                      .facesLeft = place % 2 == 1});
        walk(member, kMemberDelay, kMemberWalkSeconds, kMemberWay, &Character::runRandAction);
    }
}
