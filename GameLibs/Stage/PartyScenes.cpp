#include "GameLibs/Stage/PartyScenes.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Stage/Formation.h"
#include "GameLibs/UserData/Rules/PartyRules.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Display.h"

using CPPMyStd::randInt;
using namespace engine;

namespace {

constexpr int kShownMonsters = 4;

// A change of member. The first two count from the window's right edge.
constexpr float kExitX = 50;
constexpr float kEntryX = -30;
constexpr float kArrivalX = -30;
constexpr float kChangeSeconds = 1;

}  // namespace

const _UserMonsterData& partyMonsterAt(int place)
{
    const UserData& user = UserData::getInstance();
    return user.monsters.find(memberIn(user.parties.data().row()[static_cast<std::size_t>(place)]));
}

unsigned shownMonster(const _UserMonsterData& monster)
{
    return monster.styleId != 0 ? monster.styleId : monster.monsterId;
}

unsigned weaponImage(const _UserMonsterData& monster)
{
    const unsigned itemId = UserData::getInstance().weapons.find(monster.weaponId).itemId;
    return MasterData::getInstance().items.find(itemId).image;
}

void addPartyCharacter(CharacterStage& stage, bool withWeapons)
{
    stage.removeCharacter(kEverybody);
    const int count = UserData::getInstance().parties.getPartyMonsterNum() + 1;  // and the hero
    int index = 0;
    for (int place = 0; place < _PartyData::kPlaces; ++place) {
        const _UserMonsterData& monster = partyMonsterAt(place);
        if (monster.monsterId == 0) continue;
        stage
            .addCharacter({.id = shownMonster(monster),
                           .slot = place + 1,
                           .at = getCharaBasePosition(count, index),
                           .z = getCharaZOrder(count, index),
                           .weapon = withWeapons ? weaponImage(monster) : 0})
            ->runRandAction();
        ++index;
    }
}

void randomHaveCharaAdd(CharacterStage& stage, bool withHero)
{
    std::vector<unsigned> shown;
    for (const auto& [uniqueId, monster] : UserData::getInstance().monsters.records()) {
        if (monster.monsterId != 0) shown.push_back(shownMonster(monster));
    }
    while (shown.size() > kShownMonsters) {
        shown.erase(shown.begin() + randInt(0, static_cast<int>(shown.size()) - 1));
    }

    stage.removeCharacter(kEverybody);
    const int count = static_cast<int>(shown.size()) + 1;
    shown.insert(shown.begin(), Cast::kHero);
    for (int i = withHero ? 0 : 1; i < count; ++i) {
        stage
            .addCharacter({.id = shown[static_cast<std::size_t>(i)],
                           .slot = i,
                           .at = getCharaBasePosition(count, i),
                           .z = count - i})
            ->runRandAction();
    }
}

std::vector<unsigned> drawMonsters(const std::set<unsigned>& monsterIds, std::size_t most)
{
    std::vector<unsigned> left(monsterIds.begin(), monsterIds.end());
    if (left.size() < most) return left;
    std::vector<unsigned> drawn;
    while (drawn.size() < most) {
        const auto id = left.begin() + randInt(0, static_cast<int>(left.size()) - 1);
        drawn.push_back(*id);
        left.erase(id);
    }
    return drawn;
}

void addStrollers(CharacterStage& stage, const std::vector<unsigned>& ids)
{
    stage.removeCharacter(kEverybody);
    const int count = static_cast<int>(ids.size());
    int slot = 0;
    for (const unsigned id : ids) {
        ++slot;
        stage
            .addCharacter(
                {.id = id, .slot = slot, .at = getCharaBasePosition(count, slot), .z = slot})
            ->runRandAction();
    }
}

void addRandomMonsters(CharacterStage& stage, const std::set<unsigned>& monsterIds)
{
    constexpr std::size_t kMostStrollers = 5;
    addStrollers(stage, drawMonsters(monsterIds, kMostStrollers));
}

void changePartyMonsterAnimation(CharacterStage& stage, int place, unsigned newUniqueId)
{
    const int slot = place + 1;
    const float edge = display().windowSize().width / 2;
    if (Character* const old = stage.getCharaData(slot)) {
        stage.moveCharacter(slot, slot + kReplaced);
        old->stopAction();
        old->setDirection(false);
        old->changeMotion(Motion::Run, true);
        old->run(
            sequence(moveTo(kChangeSeconds, {edge + kExitX, old->position().y}), removeSelf()));
    }
    if (newUniqueId == 0) return;

    int before = 0;
    for (int i = 0; i < place; ++i) {
        before += partyMonsterAt(i).monsterId != 0;
    }
    const int count = UserData::getInstance().parties.getPartyMonsterNum() + 1;
    Character* const fresh =
        stage.addCharacter({.id = shownMonster(UserData::getInstance().monsters.find(newUniqueId)),
                            .slot = slot,
                            .at = {edge + kEntryX, getCharaBasePosition(count, before).y},
                            .z = getCharaZOrder(count, before),
                            .facesLeft = true});
    fresh->changeMotion(Motion::Run, true);
    fresh->run(sequence(moveTo(kChangeSeconds, {kArrivalX, fresh->position().y}),
                        call(fresh, [fresh] { fresh->runRandAction(); })));
}
