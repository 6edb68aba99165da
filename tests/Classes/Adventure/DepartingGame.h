#pragma once

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/Classes/WholeGame.h"

// The whole game, with short ways to the guest list and the start check of a dungeon.
class DepartingGame : public WholeGame
{
public:
    static constexpr const char* kLeave = "出発する";
    static constexpr const char* kEntry = "/user_adventure_result/entry.php";
    static constexpr const char* kUseActpt = "/user_adventure_result/use_actpt.php";
    static constexpr unsigned kCorridor = 1203;  // costs 11, and 9 with the veteran's pack
    static constexpr unsigned kThrones = 10051;  // takes two parties

    using WholeGame::WholeGame;

    static UserData& user() { return UserData::getInstance(); }
    static UserAdventureData& run() { return user().adventure.data; }

    // Chooses the dungeon as the lists would.
    static void choose(unsigned dungeonId)
    {
        run().selectDungeonId = dungeonId;
        run().selectAreaId = user().master.dungeons.find(dungeonId).area;
        run().selectContinentId = 1;
        run().eventArea = GameData::getInstance().events.records().contains(run().selectAreaId);
    }
    void toGuestList(unsigned dungeonId)
    {
        start();
        choose(dungeonId);
        goTo(place::kGuestList);
    }
    // With the first guest of the list.
    void toStartCheck(unsigned dungeonId)
    {
        toGuestList(dungeonId);
        takeFirstGuest();
    }
    void takeFirstGuest()
    {
        tap(find("cellGuestList.png"));
        waitFor(place::kStartCheck);
    }
    // Cuts the walk off the stage short, and returns in the entry's first frames.
    void skipWalk()
    {
        waitUntilGone("returnButton.png");
        step(10);
        tap(engine::Vec{160, 380});
        waitUntil([this] { return place() == place::kDungeonEntry; }, 5);
    }
    void depart()
    {
        tap(kLeave);
        skipWalk();
    }
    void waitForBattle()
    {
        waitUntil([this] { return place() == place::kBattle; }, 600);
    }
};
