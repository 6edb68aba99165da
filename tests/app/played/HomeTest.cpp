#include "tests/app/played/RealGame.h"

// The home room, from the title on.
class HomePlayed : public RealGame
{
protected:
    static constexpr char kStart[] = "tap t_TouchStart.png\n";
    static constexpr char kClosePage[] = "tap campaignMultiplyCross.png\n";
    // Until a popup or a change of scene has ended.
    static constexpr char kCalm[] = "60 move 0 0\n";
};

TEST_F(HomePlayed, TellsOnceWhatIsNew)
{
    const std::string start = std::string(kStart) + kClosePage;
    play(start + "wait 2件の未読があります");
    EXPECT_TRUE(sees("新しいメール"));

    // They have been announced, and the button for them still shines until it's pressed.
    play(start + kCalm);
    EXPECT_FALSE(sees("閉じる"));
    const int marks = sees("alterationSineBase.png");
    play(start + kCalm + "tap MenuInfo.png\nwait 準備中\n");
    play(start + kCalm);
    EXPECT_EQ(sees("alterationSineBase.png"), marks - 1);
}

TEST_F(HomePlayed, EveryButtonLeadsSomewhere)
{
    std::string taps = std::string(kStart) + kClosePage + "tap 閉じる\n" + kCalm;
    const std::pair<const char*, const char*> ways[] = {
        {"MenuMail.png", "とどいたもの"}, {"MenuInfo.png", "準備中"},
        {"MenuSlotIcon.png", "準備中"},   {"panelIcon.png", "準備中"},
        {"sh_status.png", "準備中"},      {"sh_union.png", "準備中"},
        {"roomShopButton.png", "準備中"}, {"sh_monster.png", "準備中"},
        {"sh_quest.png", "準備中"},       {"sh_event.png", "準備中"}};
    for (const auto& [button, goal] : ways) {
        taps += std::string("tap ") + button + "\nwait " + goal + "\n" + kCalm +
                "tap footerButton1.png\nwait MenuBg.png\n" + kCalm;
    }
    // The room itself, and what opens a page of its own.
    taps += "1 tap 100 350\nwait 準備中\n" + std::string(kCalm) +
            "tap footerButton1.png\nwait MenuBg.png\n" + kCalm + "tap MenuCampaign.png\n" +
            kClosePage + "tap sh_BBS.png\n1 tap 160 100\n" + kClosePage + kCalm;
    play(taps);
    EXPECT_EQ(said("/campaign/index.php?id=0&"), 1);
    EXPECT_EQ(said("/campaign/detail.php?id="), 2);  // at the start, and the banner's
    EXPECT_EQ(said("[community]"), 1);
}

TEST_F(HomePlayed, ShowsEachCampaignsPage)
{
    server.spoil("/campaign/campaign.php",
                 {.body = "1,0,31@@0_0_0_0_0_0_1@0,32@@0_0_0_0_0_0_1@0,33@@0_0_0_0_0_0_1@0"});
    play(std::string(kStart) + "wait このページはブラウザで開きます\n" + kClosePage + kClosePage +
         kClosePage + "wait 閉じる");
    EXPECT_FALSE(sees("このページはブラウザで開きます"));
    for (const char* id : {"31", "32", "33"}) {
        EXPECT_EQ(said("/campaign/detail.php?id=" + std::string(id) + "&"), 1) << id;
    }
}

TEST_F(HomePlayed, NothingHangsOnTheCurtain)
{
    play(std::string(kStart) + kClosePage + "tap 閉じる\n" + kCalm +
         "tap footerButton6.png\n10 pause");
    EXPECT_TRUE(sees("sh_event.png"));
    EXPECT_FALSE(sees("roomShopButton.png"));
}
