#include <gtest/gtest.h>

#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "tests/Classes/Adventure/AdventureGame.h"

namespace {

constexpr unsigned kMachines = 261;  // the veteran is before this quest's very last stage

// Opens the quest as the picture book does.
void openQuest(AdventureGame& game)
{
    game.user().adventure.adventureData.monstersQuestTribe = kMachines;
    GameData::getInstance().requestScene(place::kMonstersQuestSelect);
}

}  // namespace

TEST(MonstersQuestSelectTest, TheNextStageCostsTheMastersFigureWhateverThePack)
{
    AdventureGame game;
    game.record.set("user_chara", chara::kActionPoints, 14);
    game.start(place::kHome);
    openQuest(game);
    game.waitFor("15");
    game.tap("王の巣");
    game.tap("決定");
    game.waitFor(place::kGuestList);

    const UserAdventureData& run = game.user().adventure.adventureData;
    EXPECT_TRUE(run.monstersQuestFlag);
    EXPECT_EQ(run.selectDungeonId, 20023u);
    EXPECT_EQ(run.monstersQuestDifficulty, 3u);
    EXPECT_EQ(run.monstersQuestStage, 2u);
}

TEST(MonstersQuestSelectTest, AFinishedQuestTellsItsRewardsAndThenLeavesByItself)
{
    AdventureGame game;
    game.record.set("quests", {0, kMachines}, standin::quest::kDifficulty, 4);
    game.record.set("quests", {0, kMachines}, standin::quest::kIsFinished, 1);
    game.start(place::kHome);
    game.user().monstersQuest.lastClearQuestId = kMachines;
    game.user().monstersQuest.lastClearStageIndex = 3;
    openQuest(game);
    for (int reward = 0; reward < 3; ++reward) {  // a monster, power and a skill
        game.waitFor("閉じる");
        game.settle();
        EXPECT_EQ(game.place(), place::kMonstersQuestSelect);
        game.tap("閉じる");
    }
    game.waitFor(place::kMonstersQuestEntryList);
}

TEST(MonstersQuestSelectTest, StonesBoughtOverTheListPayForTheRefill)
{
    AdventureGame game;
    game.record.clear("items");
    game.record.set("user_data", userData::kPaidStones, 0);
    game.record.set("user_data", userData::kFreeStones, 0);
    game.record.set("user_chara", chara::kActionPoints, 3);
    game.start(place::kHome);
    openQuest(game);
    // The purchase brings a bonus, and as the first one also a monster.
    for (const char* button :
         {"王の巣", "魔王石を買う", "×24", "次へ", "閉じる", "王の巣", "決定"}) {
        game.tap(button);
    }
    game.waitFor(place::kGuestList);
    EXPECT_EQ(game.user().me.stones(), 23);
    EXPECT_EQ(game.record.stones(), 23);
}
