#pragma once

#include "GameLibs/GameData/Places.h"
#include "tests/Classes/Adventure/AdventureGame.h"

// The whole game, with short ways to the guest list and the start check of a dungeon.
class DepartingGame : public AdventureGame
{
public:
    static constexpr const char* kLeave = "出発する";
    static constexpr const char* kEntry = "/user_adventure_result/entry.php";
    static constexpr const char* kUseActpt = "/user_adventure_result/use_actpt.php";
    static constexpr unsigned kCorridor = 1203;  // costs 11, and 9 with the veteran's pack
    static constexpr unsigned kThrones = 10051;  // takes two parties

    using AdventureGame::AdventureGame;

    static UserAdventureData& run() { return user().adventure.adventureData; }

    // Chooses the dungeon as the lists would.
    static void setDungeon(unsigned dungeonId)
    {
        run().selectDungeonId = dungeonId;
        run().selectAreaId = user().master.dungeons.find(dungeonId).area;
        run().selectContinentId = 1;
        run().eventDungeonFlag =
            GameData::getInstance().events.records().contains(run().selectAreaId);
    }
    void toGuestList(unsigned dungeonId)
    {
        start();
        setDungeon(dungeonId);
        goTo(place::kGuestList);
    }
    // Takes the first guest of the list along.
    void toStartCheck(unsigned dungeonId)
    {
        toGuestList(dungeonId);
        takeFirstGuest();
    }
    // `stage` is the name of the dungeon that the tribe's quest offers.
    void toStartCheckOfQuest(unsigned tribe, const std::string& stage)
    {
        start();
        run().monstersQuestTribe = tribe;
        goTo(place::kMonstersQuestSelect);
        tap(stage);
        waitFor(place::kGuestList);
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
