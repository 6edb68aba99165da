#include "Classes/Land/Land.h"

#include <algorithm>
#include <initializer_list>

#include "GameLibs/GameData/Places.h"
#include "GameLibs/Stage/FusionScenes.h"
#include "GameLibs/Stage/PartyScenes.h"
#include "engine/Log.h"

using namespace place;

namespace {

bool isOneOf(Place place, std::initializer_list<Place> places)
{
    return std::ranges::count(places, place) > 0;
}

// On these screens some of the player's monsters stroll about.
bool isMonsterScreen(Place place)
{
    return isOneOf(place, {kMonsterMenu, kSelectBase, kSelectCompose, kSpecial, kSelectSpecial,
                           kSellMonster, kMonsterList, kSelectEquip, kSelectStyle});
}

bool keepsCharacters(Place from, Place next)
{
    if (next == kLandMenu) return from == kExtension;
    return isMonsterScreen(next) || isOneOf(next, {kEditParty, kSelectParty, kExtension, kEquip});
}

void arrangeStage(ViewAnime& stage, Place from, Place next)
{
    if ((from == kLandMenu && next == kMonsterMenu) || from == kOrganizeDirection)
        setMonsterNumFrame(stage);

    if (isOneOf(next, {kEditParty, kSelectParty}) &&
        isOneOf(from, {kMonsterMenu, kMonsterDetail, kOrganizeDirection})) {
        addPartyCharacter(stage, false);
    } else if (isMonsterScreen(next) && !isMonsterScreen(from)) {
        randomHaveCharaAdd(stage, true);
    } else if (!keepsCharacters(from, next)) {
        stage.removeCharacter(kEverybody);
    }
}

}  // namespace

void Land::create(Place first)
{
    ViewAnime& stage = *ViewAnime::getInstance();
    if (isOneOf(first, {kMonsterMenu, kEditParty, kCompose, kSellMonster}))
        setMonsterNumFrame(stage);
    if (first == kSellMonster) randomHaveCharaAdd(stage, true);
    stage.resetBg(kLandBackground);
    Scene::create(first);
}

void Land::changeSubScene(Place next)
{
    engine::log("subScenenNum:%d", next.subScreen);
    arrangeStage(*ViewAnime::getInstance(), shownPlace(), next);
    Scene::changeSubScene(next);
}

void Land::leave()
{
    Scene::leave();
    UserData& user = UserData::getInstance();
    user.land.fusionBase = 0;
    user.land.materials.clear();
    // The party check reads this flag when the player comes back, and clears it itself.
    if (GameData::getInstance().requested != kStartCheck)
        user.adventure.adventureData.partyChange = false;
    if (ViewAnime* const stage = ViewAnime::getInstance()) removeMonsterNumFrame(*stage);
}
