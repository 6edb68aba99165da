#include "GameLibs/GameData/Places.h"
#include "tests/app/played/RealGame.h"

// Purchases through the Java part's store, which settles them with the server itself.
class MarketPlayed : public RealGame
{
protected:
    static constexpr char kSettlement[] = "/settlement/google_play/settlement.php";

    // The server books the next order, and its reply is lost.
    void loseReply() { server.spoil(kSettlement, {.cut = true, .times = 1}); }
};

TEST_F(MarketPlayed, BuysStonesWithTheirBonusThoughAReplyIsLost)
{
    loseReply();
    play(startAt(place::kStoneBuy) + "tap 24個\n10 pass\n" + shot("store-waits") +
         "tap 次へ\nwait いたずら小鬼\ntap 閉じる\nwait +5個！\n60 pass\n");
    EXPECT_EQ(record.stones(), 394);
    EXPECT_TRUE(sees("394"));
    EXPECT_EQ(asked(kSettlement), 2);
}

TEST_F(MarketPlayed, OnlyARefusalMeansThatNothingIsBought)
{
    server.spoil(kSettlement, {.refusal = {"PARAM_ERROR"}, .times = 1});
    play(startAt(place::kStoneBuy) + "tap 4個\n60 pass\n");
    EXPECT_TRUE(sees("370"));
    EXPECT_EQ(asked(kSettlement), 1);

    server.spoil(kSettlement, {.status = 503, .times = 25});
    play(startAt(place::kStoneBuy) + "tap 4個\nwait 374\n");
    EXPECT_EQ(record.stones(), 374);
    EXPECT_EQ(said("[alert]"), 1);  // the wait is long
}

TEST_F(MarketPlayed, ARevivalThatIsPaidForComesThoughAReplyIsLost)
{
    constexpr int kMaster = 100134;  // awaits the party in the training ground
    world.set("master/2", {0, kMaster}, 10, 100'000'000);  // attack
    record.clear("items");
    record.set("user_data", userData::kPaidStones, 0);
    record.set("user_data", userData::kFreeStones, 0);
    loseReply();
    play(startAt(place::kEventAreaSelect) +
         "tap sh_extra.png\nsettle\n5 drag 160 100 160 280 10\n30 pass\ntap 魔王の稽古場\n"
         "tap 封じの型\n" +
         reach(place::kGuestList) + "settle\ntap cellGuestList.png\n" + reach(place::kStartCheck) +
         "settle\ntap 出発する\n" + reach(place::kBattle) +
         "tap skipButton.png\ntap skipButton.png\ntap 魔王石を買う\ntap ×24\ntap 次へ\n"
         "tap 閉じる\ngone 閉じる\n60 pass\n" +
         shot("revived-java"));
    EXPECT_EQ(record.stones(), 23);
    EXPECT_EQ(asked("/user_adventure_result/continue.php"), 1);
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

TEST_F(MarketPlayed, ReadsAPacksPageAndBuysItThoughAReplyIsLost)
{
    loseReply();
    play(startAt(place::kMarketMenu) +
         "tap iconAppPack.png\ntap 旅立ちの包み\nwait 購入へすすむ\n20 pass\n" +
         shot("pack-page-java") + "tap 購入へすすむ\ntap 戻る\n" + reach(place::kMarketMenu) +
         "60 pass\n");
    EXPECT_EQ(said("/campaign/detail.php?id=1&compel=1&own_id="), 1);
    EXPECT_EQ(record.gold(), 1'260'000);
    EXPECT_TRUE(sees("1,260,000"));
    EXPECT_TRUE(record.text("packs", {0, 1}, 1).starts_with("2015-08-01 12:"));
}
