#include "GameLibs/GameData/Places.h"
#include "tests/app/played/RealGame.h"

// Purchases through the Java part's store, which settles them with the server itself.
using MarketPlayed = RealGame;

TEST_F(MarketPlayed, BuysStonesWithTheirBonus)
{
    play(startAt(place::kStoneBuy) + "tap 24個\n10 pass\n" + shot("store-waits") +
         "tap 次へ\nwait いたずら小鬼\ntap 閉じる\nwait +5個！\n60 pass\n");
    EXPECT_EQ(record.stones(), 394);
    EXPECT_TRUE(sees("394"));
}

TEST_F(MarketPlayed, ABonusWaitsForAGameThatEndsBeforeIt)
{
    server.spoil("/user_stone_buy_bonus/update.php", {.status = 503, .times = 1});
    play(startAt(place::kStoneBuy) + "tap 24個\nwait もう一度\n");
    EXPECT_EQ(record.stones(), 394);
    const std::size_t mails = record.rows("mails").size();
    play("start\n");
    EXPECT_EQ(record.rows("mails").size(), mails + 1);
}

TEST_F(MarketPlayed, ReadsAPacksPageAndBuysIt)
{
    play(startAt(place::kMarketMenu) +
         "tap iconAppPack.png\ntap 旅立ちの包み\nwait 購入へすすむ\n20 pass\n" +
         shot("pack-page-java") + "tap 購入へすすむ\ntap 戻る\n" + reach(place::kMarketMenu) +
         "60 pass\n");
    EXPECT_EQ(said("/campaign/detail.php?id=1&compel=1&own_id="), 1);
    EXPECT_EQ(record.gold(), 1'260'000);
    EXPECT_TRUE(sees("1,260,000"));
    EXPECT_TRUE(record.text("packs", {0, 1}, 1).starts_with("2015-08-01 12:"));
}
