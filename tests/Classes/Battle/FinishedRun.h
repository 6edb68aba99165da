#pragma once

#include <gtest/gtest.h>

#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/RunRules.h"
#include "tests/Classes/Battle/PlayedRun.h"

// A played run, with the ways through its result screens.
class FinishedRun : public PlayedRun
{
public:
    using PlayedRun::PlayedRun;

    static constexpr char kClear[] = "/user_adventure_result/clear.php";
    static constexpr std::uint32_t kStranger = 20000186;

    static UserAdventureData& run() { return user().adventure.adventureData; }
    static int goldOfRun()
    {
        return amountOf(treasure::kGold, user().adventure.getTreasureData(0));
    }

    // Before the start: dungeon 125 is new, two stages long, and the fourth places are locked.
    void lockFourthPlaces()
    {
        world.set("master/4", {0, 125}, standin::dungeon::kStages, 2);
        record.set("dungeons", {standin::kKey, 125}, standin::ownDungeon::kState, 1);
        for (int place = 4; place <= 20; place += 4) {
            record.set("parties", {0, place}, standin::partySlot::kMain, -1);
            record.set("parties", {0, place}, standin::partySlot::kSub, -1);
        }
    }
    // Before the start: the player and the first two members are one point short of a level.
    void beNearNewLevels()
    {
        const long level = record.number("user_chara", chara::kLevel);
        record.set("user_chara", chara::kExperience, world.number("levels/1", {0, level}, 2) - 1);
        record.set("parties", {0, 1}, standin::partySlot::kMain, 42);
        record.set("parties", {0, 2}, standin::partySlot::kMain, 43);
    }

    // Asks for the entry, without waiting for it.
    static void setOutWithStranger(unsigned dungeonId)
    {
        choose(dungeonId, false);
        run().guestData = {.ownId = kStranger,
                           .name = "くろねこ男爵",
                           .level = 6,
                           .titleId = 3,
                           .leader = {.monsterId = 201, .level = 6}};
        GameData::getInstance().requestScene(place::kDungeonEntry);
    }
    void enterWithStranger(unsigned dungeonId)
    {
        setOutWithStranger(dungeonId);
        waitUntil([] { return scene() != nullptr; });
    }

    void reach(Place screen)
    {
        waitUntil([&] { return place() == screen; });
    }
    // Waits for the Next button, or closes the popups before it.
    void passExperience()
    {
        reach(place::kBattleResultMonster);
        while (place() == place::kBattleResultMonster) {
            waitUntil([this] { return sees("次へ") || sees("戻る"); });
            tap(sees("戻る") ? "戻る" : "次へ");
            step(15);
        }
    }
    void passTreasures()
    {
        reach(place::kBattleResultTreasure);
        tap("次へ");
    }
};
