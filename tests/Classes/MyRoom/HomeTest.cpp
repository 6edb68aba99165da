#include <algorithm>

#include "Classes/MyRoom/CampaignBanners.h"
#include "Classes/MyRoom/HomePopups.h"
#include "Classes/MyRoom/NewNotices.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "tests/GameLibs/PopUps/PopUpStage.h"
#include "tests/GameLibs/Read.h"

using namespace engine;

using HomeTest = PopUpStage;

// --- Notices

// One that was dated next year by mistake hides no others.
TEST_F(HomeTest, ANoticeIsAnnouncedOnceAndNotBeforeItsDay)
{
    GameData& game = GameData::getInstance();
    EXPECT_EQ(infoNoticeCheck(game), 0);
    EXPECT_TRUE(isInfoMarked());  // the first check marks the button without any news
    const std::string future = ",1@1@1@1@2037:08:01__09:00:00@title";
    const std::string first = ",2@1@1@2@2016:08:01__09:00:00@title";
    const std::string second = ",3@1@1@3@2016:08:01__10:00:00@title";
    const std::pair<std::string, int> launches[] = {{"1,1" + future, 0},
                                                    {"1,2" + future + first, 1},
                                                    {"1,2" + future + first, 0},
                                                    {"1,3" + future + second + first, 2}};
    for (const auto& [notices, announced] : launches) {
        setReply("/info/info.php", notices);
        game.notices.createInfoData();
        ASSERT_TRUE(stepUntil([&game] { return game.notices.checkInfoRequestData(); }));
        EXPECT_EQ(infoNoticeReservation(game), announced > 0) << notices;
        EXPECT_EQ(infoNoticeCheck(game), announced) << notices;
    }
}

// --- Log-in bonuses

TEST_F(HomeTest, EachLoginBonusIsShownOnce)
{
    loadDefines("LOGIN_STAMP_MOVIE_OFF@2");
    UserData& user = UserData::getInstance();
    setReply("/user_login_bonus/select.php", "1,3,0,0@1@3,0@2@9,0@3@5");
    user.loginBonus.select();
    ASSERT_TRUE(stepUntil([&user] { return user.loginBonus.checkSelect(); }));

    SettingData& settings = GameData::getInstance().settings;
    settings.conLogin = {
        .days = {{.day = 8, .type = 1, .value = 5002}}, .loopDays = 8, .lastDay = 14};
    const TimeWindow always{0, GameData::getInstance().getSystemTime() + 1000};
    settings.totalLoginBonus = {
        {.window = always, .bonuses = {{.day = 3, .type = 2, .value = 6}}},
        {.window = always, .bonuses = {{.day = 8, .type = 1, .value = 70}}},
        {.window = always, .bonuses = {{.day = 5, .type = 1, .value = 800}}}};
    user.me.loginDays = 15;  // past the last day: counts as day 8
    user.me.loginStamp = 1;
    EXPECT_FALSE(isLoginBonusDue());
    user.me.loginStamp = 2;
    EXPECT_TRUE(isLoginBonusDue());

    createLoginBonuPopup(*scene);
    for (const char* reward : {"5002ゴールド", "魔王石　6個", "800ゴールド"}) {
        EXPECT_NE(read(popup.frame()).find(reward), std::string::npos) << read(popup.frame());
        EXPECT_TRUE(isLoginBonusDue());
        pressWhenOpen(0);
    }
    EXPECT_TRUE(stepUntil([this] { return isClosed(); }));
    EXPECT_FALSE(isLoginBonusDue());
    // The server is told, so that the bonus is not due at the next start either.
    EXPECT_TRUE(stepUntil([this] {
        const auto told = [](const Asked& request) {
            return request.body.find("&column_no=21&param=0") != std::string::npos;
        };
        return std::ranges::any_of(asked(), told);
    }));
}

// --- Banners

class CampaignBannersTest : public HomeTest
{
protected:
    // Shows a banner for each id; one more campaign lacks its picture.
    void show(const std::vector<int>& ids)
    {
        std::filesystem::copy_file(std::string(paths::kResources) + "/hd/bannerArrow.png",
                                   folder + "banner.png");
        std::vector<CampaignData> campaigns{{.id = 99, .bannerFile = "missing.png"}};
        for (const int id : ids) {
            campaigns.push_back({.id = id, .bannerFile = "banner.png"});
        }
        banners = scene->add(make<CampaignBanners>(
            campaigns, Call<int>{scene.get(), [this](int id) { opened.push_back(id); }}));
        banners->receiveTouches(priority::kScreen, true);
    }
    void swipe(float distance)
    {
        const Vec start{160, banners->top() - 5};
        director().fingerDown(0, start);
        director().fingerUp(0, start + Vec{distance, 0});
        steps(10);
    }

    CampaignBanners* banners = nullptr;
    std::vector<int> opened;
};

TEST_F(CampaignBannersTest, AFlickTurnsAndATapOpens)
{
    show({1, 2, 3});
    swipe(15);
    swipe(-16);
    swipe(0);
    swipe(16);
    swipe(40);
    swipe(0);
    EXPECT_EQ(opened, (std::vector{1, 2, 3}));
}

TEST_F(CampaignBannersTest, TurnByThemselves)
{
    show({1, 2});
    steps(100 + 20);
    swipe(0);
    EXPECT_EQ(opened, std::vector{2});
}

TEST_F(CampaignBannersTest, ASingleOneStays)
{
    show({1});
    steps(120);
    swipe(-40);
    swipe(0);
    EXPECT_EQ(opened, std::vector{1});
}
