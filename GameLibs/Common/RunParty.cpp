#include "GameLibs/Common/RunParty.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Stage/Formation.h"
#include "GameLibs/Stage/PartyScenes.h"
#include "GameLibs/UserData/Rules/PartyRules.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Display.h"

using namespace engine;

void showBattlefield(ViewAnime& stage, const UserData& user)
{
    const DungeonData& dungeon =
        user.master.dungeons.find(user.adventure.adventureData.selectDungeonId);
    stage.resetBg({dungeon.background, Background::Battle, true, true});
}

std::vector<Cast> castOfParty(const UserData& user, bool second)
{
    std::vector<Cast> party;
    int slot = 0;
    for (const unsigned content : user.parties.data().row(second)) {
        ++slot;
        const _UserMonsterData& monster = user.monsters.find(memberIn(content));
        if (monster.monsterId == 0) continue;
        party.push_back(
            {.id = shownMonster(monster), .slot = slot, .weapon = weaponImage(monster)});
    }
    return party;
}

// The steward, who has no own id, names his weapon by its picture number instead of an item id.
Cast castOfGuest(const UserData& user)
{
    const _GuestUserData& guest = user.adventure.adventureData.guestData;
    const unsigned weapon = guest.atkWeapon.itemId;
    return {.id = shownMonster(guest.leader),
            .slot = kGuestSlot,
            .weapon = guest.ownId == 0 ? weapon : user.master.items.find(weapon).image};
}

void characterViewInit(ViewAnime& stage, const UserData& user, bool second)
{
    std::vector<Cast> party = castOfParty(user, second);
    if (const Cast guest = castOfGuest(user); guest.id != 0) party.push_back(guest);

    const Vec outOfSight{-display().windowSize().width / 2, 0};
    const int count = static_cast<int>(party.size());
    int index = 0;
    stage.removeCharacter(kEverybody);
    for (Cast& cast : party) {
        cast.at = getCharaBasePosition(count, index, Spread::Wide) + outOfSight;
        cast.z = getCharaZOrder(count, index++);
        stage.addCharacter(cast);
    }
    Cast hero = kHeroOfParty;
    hero.at = hero.at + outOfSight;
    stage.addCharacter(hero);
}

std::string difficultyPicture(const DungeonData& dungeon)
{
    return dungeon.series > 0 ? "difficulty" + std::to_string(dungeon.series) + ".png" : "";
}

DungeonTitles dungeonTitles(const UserData& user)
{
    const UserAdventureData& run = user.adventure.adventureData;
    if (run.monstersQuestFlag) return {.dungeon = "〜" + generalText("MonstersQuest") + "〜"};

    const DungeonData& dungeon = user.master.dungeons.find(run.selectDungeonId);
    return {run.eventDungeonFlag ? generalText("EventStage")
                                 : user.master.areas.find(run.selectAreaId).name,
            "〜" + dungeon.name + "〜", difficultyPicture(dungeon)};
}
