#include <gtest/gtest.h>

#include "GameLibs/Android/SceneTable.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "tests/Classes/Market/SummonGame.h"

// The market's host: what passes from screen to screen, and what ends with the visit.

TEST(MarketTest, OnlyThePackButtonOpensThePacks)
{
    SummonGame game;
    game.start(place::kMarketMenu);
    game.tap("iconAppPack.png");
    game.waitFor("旅立ちの包み");
    EXPECT_EQ(GameData::getInstance().requested, place::kStoneBuy);

    game.tap("returnButton.png");
    game.tap("魔王石を\n買う");
    game.waitFor("130個");
    EXPECT_FALSE(game.sees("旅立ちの包み"));
}

TEST(MarketTest, ADrawDoesNotOutlastTheVisit)
{
    SummonGame game;
    game.offerList();
    game.enter(place::kSummonMonster);
    game.tap("ゴールド召喚");
    game.draw("1回召喚");
    game.goTo(place::kHome);

    GameData::getInstance().requestScene(place::kSummonMonsterAnimation);
    game.waitFor(place::kSummonMonster);
    EXPECT_FALSE(game.sees("circleBlack.png"));
}

TEST(MarketTest, ItsLoadingSceneLeadsOnToTheMarket)
{
    SummonGame game;
    game.start(place::kHome);
    GameData::getInstance().requestScene({area::kMarket + kAfresh, place::kMarketMenu.subScreen});
    game.waitFor("iconAppPack.png");
    EXPECT_EQ(game.place(), place::kMarketMenu);
}
