#include "GameLibs/GameData/Campaign.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "standin/server/Server.h"
#include "tests/GameLibs/GameData/GameStage.h"

namespace {

constexpr std::time_t kNow = 1'900'000'000;
constexpr int kBeginnerTime = 1000;

class CampaignTest : public GameStage
{
protected:
    CampaignTest() : GameStage("BIGINNER_TIME@1000") {}

    void load()
    {
        campaigns.createCampData();
        ASSERT_TRUE(stepUntil([this] {
            return campaigns.checkCampRequestData() && campaigns.checkCreatedBannerData();
        }));
    }
    std::vector<int> shownOn(int screen, const Beginner& player = {})
    {
        std::vector<int> ids;
        for (const CampaignData& campaign :
             campaigns.getCampaignData(CampaignScreen{screen}, player, kNow)) {
            ids.push_back(campaign.id);
        }
        return ids;
    }

    Campaign campaigns;
};

using Ids = std::vector<int>;

}  // namespace

TEST_F(CampaignTest, FetchesTheBannersThatThereAre)
{
    for (const char* file : {"CampaignBanner_0.png", "CampaignBanner_2.png"}) {
        CPPMyStd::writeFile(file, "of an earlier campaign");
    }
    setReply("/campaign/campaign.php",
             "1,,7@{not_banner}@0_1_0@0,8@a/one.png:x@1_1@0,9@gone.png@1_1@0,10@two.png@1_1@0");
    setReply("/a/one.png", std::string("\x89PNG\0,", 6));
    setReply("/gone.png", "", 404);
    setReply("/two.png", "two");
    load();
    EXPECT_EQ(CPPMyStd::readFile("CampaignBanner_0.png"), std::nullopt);
    EXPECT_EQ(CPPMyStd::readFile("CampaignBanner_1.png"), std::string("\x89PNG\0,", 6));
    EXPECT_EQ(CPPMyStd::readFile("CampaignBanner_2.png"), std::nullopt);
    EXPECT_EQ(CPPMyStd::readFile("CampaignBanner_3.png"), "two");
    EXPECT_TRUE(above.shown.empty());

    EXPECT_EQ(shownOn(0), (Ids{8, 9, 10}));
    EXPECT_EQ(shownOn(1), (Ids{8, 10}));  // needs a banner
    const CampaignData campaign =
        campaigns.getCampaignData(CampaignScreen::EventPager, {}, kNow)[0];
    EXPECT_EQ(campaign, (CampaignData{.id = 8,
                                      .bannerPath = "a/one.png",
                                      .bannerFile = "CampaignBanner_1.png",
                                      .kinds = {1, 1}}));
}

TEST_F(CampaignTest, AHotspotsPageIsNoBanner)
{
    for (const char* page : {"<HTML>Log in", "<!DOCTYPE html>", "<script>", "<meta ", "<!-- in"}) {
        setReply("/campaign/campaign.php", "1,,8@one.png@1@0");
        setReply("/one.png", page);
        load();
        EXPECT_EQ(CPPMyStd::readFile("CampaignBanner_0.png"), std::nullopt) << page;
    }
}

TEST_F(CampaignTest, ALostConnectionLeadsToTheRetry)
{
    setReply("/campaign/campaign.php", "1,,8@one.png@1@0");
    setReply("/one.png", [](const auto&, httplib::Response& reply) {
        reply.set_content_provider(100, "image/png",
                                   [](auto, auto, httplib::DataSink&) { return false; });
    });
    campaigns.createCampData();
    ASSERT_TRUE(stepUntil([this] { return campaigns.checkCampRequestData(); }));
    waitForReplies();
    EXPECT_FALSE(campaigns.checkCreatedBannerData());
    ASSERT_EQ(above.shown.size(), 1u);
    setReply("/one.png", "one");
    link.connectRetry();
    EXPECT_TRUE(stepUntil([this] { return campaigns.checkCreatedBannerData(); }));
    EXPECT_EQ(CPPMyStd::readFile("CampaignBanner_0.png"), "one");
}

TEST_F(CampaignTest, BeginnersSeeTheirOwnOffers)
{
    setReply("/campaign/campaign.php",
             "1,,1@{not_banner}@1_1_1_1_1_0_1@0,2@{not_banner}@1_1_1_1_1_0_1@2,"
             "3@{not_banner}@1_1_0_0_1_0_1@3");
    load();
    const Beginner beginner{.registeredAt = kNow - kBeginnerTime};
    EXPECT_EQ(shownOn(0, beginner), (Ids{1, 2, 3}));
    EXPECT_EQ(shownOn(1, beginner), (Ids{2, 3}));
    EXPECT_EQ(shownOn(4, beginner), (Ids{2}));
    EXPECT_EQ(shownOn(4, {.registeredAt = kNow, .used = 0b010}), (Ids{3}));
    EXPECT_EQ(shownOn(4, {.registeredAt = kNow, .used = 0b110}), (Ids{1}));
    EXPECT_EQ(shownOn(4, {.registeredAt = kNow - kBeginnerTime - 1}), (Ids{1}));
    EXPECT_TRUE(shownOn(5, beginner).empty());
}

TEST_F(CampaignTest, KnowsTheCampaignsOfTheGame)
{
    const standin::Server game;
    setServerHost(game.address());
    load();
    for (const int screen : {0, 1, 2, 3, 4, 6}) {
        const auto shown = campaigns.getCampaignData(CampaignScreen{screen}, {}, kNow);
        ASSERT_FALSE(shown.empty()) << screen;
        EXPECT_GT(CPPMyStd::getFileSize(shown[0].bannerFile), 0) << screen;
    }
}
