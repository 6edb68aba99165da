#include "Classes/PictureBook/PictureBookUtility.h"

#include <algorithm>

#include "GameLibs/Stage/PartyScenes.h"
#include "GameLibs/Stage/WalkIn.h"

namespace {

constexpr std::size_t kMostMonsters = 4;
constexpr WalkIn kHeroAndSmith{
    .attendant = attendant::kSmith, .attendantSlot = 7, .heroSlot = 0, .delay = 1};
constexpr WalkIn kHeroAndMerchant{.attendant = attendant::kMerchant, .delay = 1};
constexpr engine::Vec kHeroPlace{-90, 5};
constexpr int kHeroZ = 4;

Character* addHero(CharacterStage& stage, unsigned weapon)
{
    return stage.addCharacter(
        {.id = Cast::kHero, .slot = 0, .at = kHeroPlace, .z = kHeroZ, .weapon = weapon});
}

// The hero and the dresser appear even when the player has fewer than two monsters.
std::vector<unsigned> withHosts(std::vector<unsigned> monsters)
{
    monsters.resize(std::max<std::size_t>(monsters.size(), 2));
    monsters[0] = Cast::kHero;
    monsters[1] = attendant::kDresser;
    return monsters;
}

}  // namespace

void PictureBookUtility::addViewCharacter(CharacterStage& stage, UserPictureBook& book,
                                          Characters kind, unsigned weapon)
{
    // A replay and a change of area empty the stage, but leave viewCharacterKind as it is.
    if (book.pictureBookState.viewCharacterKind == kind && !stage.characters().empty()) return;
    book.pictureBookState.viewCharacterKind = kind;
    stage.removeCharacter(kEverybody);

    const auto draw = [&book] { return drawMonsters(book.obtainedMonsters(), kMostMonsters); };
    switch (kind) {
        case Nobody:
            return;
        case Monsters:
            return addStrollers(stage, draw());
        case Smithy:
            addStrollers(stage, draw());
            return addAttendants(stage, kHeroAndSmith);
        case HeroWithWeapon:
            return addHero(stage, weapon)->changeMotion(Motion::Ready, true);
        case HeroStrolling:
            return addHero(stage, weapon)->runRandAction();
        case Shop:
            return addAttendants(stage, kHeroAndMerchant);
        case Gallery:
            return addStrollers(stage, withHosts(draw()));
        case Group:
            return addRandomMonsters(stage, book.groupMonsters(book.pictureBookState.questKey));
    }
}
