#include <gtest/gtest.h>

#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "tests/Classes/Adventure/AdventureGame.h"
#include "tests/Classes/Battle/PlayedRun.h"

// The bonus of stones that are bought outside of the market, from the shared popup's list.

namespace {

constexpr unsigned kFirstDungeon = 1;

void takeAllMeans(WholeGame& game)
{
    game.record.clear("items");
    game.record.set("user_data", userData::kPaidStones, 0);
    game.record.set("user_data", userData::kFreeStones, 0);
}

void buyUpToTheLastPopup(WholeGame& game)
{
    game.tap("魔王石を買う");
    game.tap("×24");
    game.tap("次へ");
    game.waitFor("いたずら小鬼");
}

}  // namespace

TEST(PurchaseBonusTest, ShowsOverTheDungeonList)
{
    AdventureGame game;
    takeAllMeans(game);
    game.record.set("user_chara", chara::kActionPoints, 3);
    game.startAtArea("白い夜の国", "鏡の都");
    game.tap("鏡のろうか");
    buyUpToTheLastPopup(game);
    game.tap("閉じる");
    game.tap("鏡のろうか");
    game.tap("決定");
    game.waitFor(place::kGuestList);
    EXPECT_EQ(game.record.stones(), 23);
    EXPECT_EQ(game.user().me.stones(), 23);
}

TEST(PurchaseBonusTest, ARevivalWaitsForIt)
{
    PlayedRun game;
    takeAllMeans(game);
    game.start();
    game.enter(kFirstDungeon);
    game.fall();
    buyUpToTheLastPopup(game);
    game.step(30);
    game.shot("bonus-in-battle");
    EXPECT_TRUE(game.isIn(PlayedRun::State::GameOver));
    game.tap("閉じる");
    game.stepUntil(PlayedRun::State::BattleMain);
    EXPECT_EQ(game.record.stones(), 23);
    EXPECT_EQ(UserData::getInstance().me.stones(), 23);
}
