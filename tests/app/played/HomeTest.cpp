#include "GameLibs/GameData/Places.h"
#include "tests/app/played/RealGame.h"

// The home room, from the title on.
class HomePlayed : public RealGame
{
protected:
    // The news at home are one campaign's page and one notice.
    void limitNews()
    {
        world.clear("campaigns");
        world.add("campaigns", {11, "resource/campaign/harvest.png", "1_1_0_0_0_0_1", 0});
        world.clear("notices");
        world.add("notices",
                  {1, 1, 1, 1, "{now-1h as %Y:%m:%d__%H:%M:%S}", "お知らせ", "城門を閉めます。"});
    }

    static constexpr char kStart[] = "tap t_TouchStart.png\n";
    static constexpr char kClosePage[] = "tap campaignMultiplyCross.png\n";
    static constexpr char kCalm[] = "settle\n";
};

TEST_F(HomePlayed, TellsOnceWhatIsNew)
{
    limitNews();
    const std::string start = std::string(kStart) + kClosePage;
    play(start + "wait 1件の未読があります");
    EXPECT_TRUE(sees("新しいメール"));

    // The notices are announced only once, but their button shines until it is pressed.
    play(start + kCalm);
    EXPECT_FALSE(sees("閉じる"));
    const int marks = sees("alterationSineBase.png");
    play(start + kCalm + "tap MenuInfo.png\n" + reach(place::kInfoList));
    play(start + kCalm);
    EXPECT_EQ(sees("alterationSineBase.png"), marks - 1);
}

TEST_F(HomePlayed, PagesOpenAndTheConsoleKeepsTheAccountSecret)
{
    record.set("user_data", userData::kBeginnerSince, "{now-1d}");
    play(startAt(place::kHome) + "tap MenuCampaign.png\n" + kClosePage +
         "tap sh_BBS.png\n2 tap 160 100\n" + kClosePage);
    EXPECT_EQ(said("/campaign/index.php?id=0&"), 1);
    EXPECT_EQ(said("/campaign/detail.php?id="), 1);  // the banner's
    EXPECT_EQ(said("[community]"), 1);
    EXPECT_EQ(said("&agent=&beginner_flg=1"), 2);
    EXPECT_EQ(said("Desktop"), 0);
}

TEST_F(HomePlayed, ShowsThePlayerThatATestHasMade)
{
    record.set("user_data", userData::kGold, 4999);
    play(startAt(place::kMailList) + shot("played-mails") + "tap footerButton1.png\n" +
         reach(place::kHome));
    EXPECT_TRUE(sees("4,999"));
}

TEST_F(HomePlayed, ShowsEachCampaignsPage)
{
    server.spoil("/campaign/campaign.php",
                 {.body = "1,0,31@@0_0_0_0_0_0_1@0,32@@0_0_0_0_0_0_1@0,33@@0_0_0_0_0_0_1@0"});
    play(std::string(kStart) + "wait ページを表示できませんでした\n" + kClosePage + kClosePage +
         kClosePage + "wait 閉じる");
    EXPECT_FALSE(sees("ページを表示できませんでした"));
    for (const char* id : {"31", "32", "33"}) {
        EXPECT_EQ(said("/campaign/detail.php?id=" + std::string(id) + "&"), 1) << id;
    }
}

TEST_F(HomePlayed, APageIsShownOverTheGameAndCanBeScrolled)
{
    play(startAt(place::kHome) + "tap MenuCampaign.png\nwait web page\n" + shot("page") +
         "1 drag 160 100 160 400 10\n20 pass\n" + shot("page-scrolled"));
    EXPECT_TRUE(sees("web page"));
    EXPECT_EQ(said("[browser]"), 0);
    EXPECT_FALSE(server.requests("/resource/campaign/stones.png").empty());
}

TEST_F(HomePlayed, APageIsShownThoughItsStylesLackBraces)
{
    server.spoil("/campaign/index.php",
                 {.body = "<html><head><link rel=stylesheet href=/sheet.css><style>p{color:red}}"
                          "</style></head><body><p style='color:{'>お知らせ</body></html>"});
    server.spoil("/sheet.css", {.body = "p{color:blue}}"});
    play(startAt(place::kHome) + "tap MenuCampaign.png\nwait web page\n5 pass\n" +
         shot("page-unstyled"));
    EXPECT_FALSE(server.requests("/sheet.css").empty());
}

TEST_F(HomePlayed, APageThatCannotBeDrawnSaysSo)
{
    std::string nested = "<html><body>";
    for (int i = 0; i < 3000; ++i) {
        nested += "<div>";
    }
    server.spoil("/campaign/index.php", {.body = nested});
    play(startAt(place::kHome) + "tap MenuCampaign.png\nwait ページを表示できませんでした\n" +
         kClosePage);
}

TEST_F(HomePlayed, NothingHangsOnTheCurtain)
{
    limitNews();
    play(std::string(kStart) + kClosePage + "tap 閉じる\n" + kCalm +
         "tap footerButton6.png\n10 pause");
    EXPECT_TRUE(sees("sh_event.png"));
    EXPECT_FALSE(sees("roomShopButton.png"));
}
