#include "GameLibs/GameData/SettingData.h"

#include <ctime>

#include "standin/server/Server.h"
#include "tests/GameLibs/GameData/GameStage.h"

namespace {

class SettingDataTest : public GameStage
{
protected:
    SettingDataTest() : GameStage("SERVER_RETURN_CODE_DATA_NONE@5,GACHA_TYPE_REAL_COLLABO_10@6") {}

    void loadAll(SettingData& settings)
    {
        settings.init();
        EXPECT_FALSE(settings.checkAllSettingRequestData(now));
        ASSERT_TRUE(stepUntil([&] { return settings.checkAllSettingRequestData(now); }));
    }
    void load(SettingData& settings, Setting kind)
    {
        settings.createSettingData(kind);
        ASSERT_TRUE(stepUntil([&] { return settings.checkSettingRequestData(kind, now); }));
    }

    const std::time_t now = std::time(nullptr);
};

}  // namespace

TEST_F(SettingDataTest, AlikeAloneAndTogether)
{
    const standin::Server game;
    setServerHost(game.address());
    SettingData together;
    loadAll(together);
    const SettingTables all = together;
    SettingData single;
    for (int number = 0; number <= 24; ++number) {
        if (number == 19) continue;  // there is none
        const Setting kind{number};
        load(together, kind);
        EXPECT_TRUE(together == all) << number;

        const SettingTables before = single;
        load(single, kind);
        EXPECT_FALSE(single == before) << number << " is empty";
    }

    together.createGachaProbabilitySettingData();
    together.createInviteSentenceData();
    EXPECT_TRUE(stepUntil([&] { return together.checkGachaProbabilitySettingRequestData(now); }));
    EXPECT_TRUE(stepUntil([&] { return together.checkInviteSentenceRequestData(); }));
    EXPECT_FALSE(together.gachaProbability.empty());
    EXPECT_FALSE(together.inviteSentence.empty());
}

TEST_F(SettingDataTest, AsksAsTheServerExpects)
{
    SettingData settings;
    EXPECT_TRUE(settings.checkAllSettingRequestData(now));
    EXPECT_TRUE(settings.checkSettingRequestData(Setting::Technical, now));
    settings.init();
    settings.createSettingBroadcast({Setting{19}, Setting::TotalLogin, Setting::View});
    settings.createSettingData(Setting::Technical);
    waitForReplies();
    const auto requests = asked();
    ASSERT_EQ(requests.size(), 4u);
    EXPECT_EQ(requests[0].path, "/setting/setting_broadcast.php");
    EXPECT_EQ(requests[0].body,
              "own_id=42&os_type=2&ini_no=3,0,1,2,4,5,6,7,8,9,10,11,12,13,14,15,16,17,18,20");
    EXPECT_EQ(requests[1].body, "own_id=42&os_type=2&ini_no=21,22,23,24");
    EXPECT_EQ(requests[2].body, "own_id=42&os_type=2&ini_no=20,3");
    EXPECT_EQ(requests[3].path, "/setting/setting.php");
    EXPECT_EQ(requests[3].body, "own_id=42&os_type=2&ini_no=13");
    EXPECT_TRUE(isFiled("SettingBroadcast1") && isFiled("SettingBroadcast2"));
    EXPECT_TRUE(isFiled("SettingTechnicalStage"));
}

TEST_F(SettingDataTest, KeepsWhatItHasWhenRefused)
{
    SettingData settings;
    setReply("/setting/setting_broadcast.php", "1,-@1\n-\n");  // only the first section
    loadAll(settings);
    EXPECT_TRUE(settings.viewFlg);
    setReply("/setting/setting_broadcast.php", "5,no such thing");
    loadAll(settings);
    EXPECT_TRUE(settings.viewFlg);
    EXPECT_TRUE(above.shown.empty());

    // A screen that waits for one kind leads the player on.
    setReply("/setting/setting.php", "5,no such thing");
    settings.createSettingData(Setting::View);
    waitForReplies();
    EXPECT_FALSE(settings.checkSettingRequestData(Setting::View, now));
    ASSERT_EQ(above.shown.size(), 1u);
    setReply("/setting/setting.php", "1,-@0");
    link.connectRetry();
    EXPECT_TRUE(stepUntil([&] { return settings.checkSettingRequestData(Setting::View, now); }));
    EXPECT_FALSE(settings.viewFlg);
}

TEST_F(SettingDataTest, LooksUpWithoutInserting)
{
    SettingData settings;
    const SettingTables empty = settings;
    EXPECT_EQ(settings.getDiscountGacha10Data(3).percentage, 100);
    EXPECT_FALSE(settings.getCollaboGacha(2).on);
    EXPECT_TRUE(settings.getIconFontText(7, 0, now).empty());
    EXPECT_TRUE(settings == empty);

    settings.slotSetting = {{5, {{1, 5, 0}}}, {10, {{1, 10, 0}}}, {20, {{1, 20, 0}}}};
    EXPECT_EQ(settings.getSlotSettingData(7), settings.slotSetting[10]);
    EXPECT_TRUE(settings.getSlotSettingData(25).empty());

    settings.iconFont = {{}, {{{now, now}, "one", 2}, {{now, now}, "two", 3}}};
    EXPECT_EQ(settings.getIconFontText(1, 0, now), (std::vector<std::string>{"one", "two"}));
    EXPECT_EQ(settings.getIconFontText(1, 3, now), (std::vector<std::string>{"two"}));
    EXPECT_TRUE(settings.getIconFontText(1, 3, now + 1).empty());

    settings.gachaDiscount = {{"6_2", {{}, 80, false}}};
    settings.setGacha10DiscountFlg(6, true, 2);
    settings.setGacha10DiscountFlg(3, true, 2);
    EXPECT_EQ(settings.getDiscountGacha10Data(6, 2).priceOf(50), 40u);
    EXPECT_FALSE(settings.getDiscountGacha10Data(6).on);
    EXPECT_EQ(settings.getDiscountGacha10Data(3).priceOf(50), 0u);
}
