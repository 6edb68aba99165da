#include "GameLibs/UserData/Rules/PlayerRules.h"

#include "GameLibs/UserData/Records/UserBaseData.h"
#include "tests/GameLibs/UserData/UserStage.h"

namespace {

constexpr int kMost = 999999999;
constexpr int kInterval = 180;

class PlayerRulesTest : public UserStage
{
protected:
    PlayerRulesTest()
        : UserStage(
              "USER_DATA_GAME_MONEY_MAX@1000,USER_DATA_SOUL_MAX@50,"
              "USER_DATA_LOGIN_MEDAL_MAX@9,ACTPT_REC_TIME@180,USER_CHARA_LV_MAX@12,"
              "USER_ITEM_NUM_MAX@99")
    {
    }

    void SetUp() override
    {
        UserStage::SetUp();
        // 100 experience from level 1 to 2, 200 to 3, …
        std::string experience;
        std::string growth;
        for (int level = 1; level <= 12; ++level) {
            experience += std::to_string(level) + "\t0\t" + std::to_string(level * 100) + "\n";
            growth += std::to_string(level) + "\t2\t0\t0\n";
        }
        master.experience.take(experience);
        user.levels.take(growth);
    }

    _UserBaseData& me = user.me;
};

}  // namespace

TEST_F(PlayerRulesTest, FreeStonesAreSpentFirst)
{
    struct
    {
        int paid, free, change;
        bool bought;
        bool accepted;
        int paidAfter, freeAfter;
    } const cases[] = {
        {10, 5, -7, false, true, 8, 0},        {10, 5, -5, false, true, 10, 0},
        {10, 5, -4, true, true, 10, 1},        {10, 5, -15, false, true, 0, 0},
        {10, 5, -16, false, false, 10, 5},     {10, 5, 3, false, true, 10, 8},
        {10, 5, 3, true, true, 13, 5},         {kMost, 0, 1, false, true, kMost, 1},
        {kMost, 1, 1, false, false, kMost, 1},
    };
    for (const auto& c : cases) {
        me.paidStones = c.paid;
        me.freeStones = c.free;
        EXPECT_EQ(addStoneNum(me, c.change, c.bought), c.accepted) << c.paid << " " << c.change;
        EXPECT_EQ(me.paidStones, c.paidAfter) << c.paid << " " << c.change;
        EXPECT_EQ(me.freeStones, c.freeAfter) << c.paid << " " << c.change;
    }
}

TEST_F(PlayerRulesTest, MoneyStaysBetweenNothingAndTheMost)
{
    struct
    {
        bool (*add)(_UserBaseData&, int);
        int _UserBaseData::* amount;
        int most;
    } const currencies[] = {
        {addGold, &_UserBaseData::gold, 1000},
        {addSoul, &_UserBaseData::souls, 50},
        {addMedal, &_UserBaseData::medals, 9},
    };
    for (const auto& [add, amount, most] : currencies) {
        EXPECT_TRUE(add(me, most - 1));
        EXPECT_TRUE(add(me, std::numeric_limits<int>::max()));
        EXPECT_EQ(me.*amount, most);
        EXPECT_FALSE(add(me, -most - 1));
        EXPECT_EQ(me.*amount, most);
        EXPECT_TRUE(add(me, -most));
        EXPECT_EQ(me.*amount, 0);
    }
}

TEST_F(PlayerRulesTest, SpendingFullActionPointsStartsTheirRecovery)
{
    struct
    {
        int points, change, after;
        bool restarts;
    } const cases[] = {
        {5, -3, 2, false}, {20, -3, 17, true}, {25, -3, 22, true},
        {2, -3, 0, false}, {5, 20, 25, false},
    };
    for (const auto& c : cases) {
        me.actionPoints = c.points;
        me.actionPointMax = 20;
        me.recoveredAt = 100;
        addActpt(me, c.change, 5000);
        EXPECT_EQ(me.actionPoints, c.after) << c.points << " " << c.change;
        EXPECT_EQ(me.recoveredAt, c.restarts ? 5000 : 100) << c.points << " " << c.change;
    }
}

TEST_F(PlayerRulesTest, AHigherMaximumFillsTheActionPoints)
{
    me.actionPoints = 15;
    me.actionPointMax = 20;
    for (const auto& [change, most, points] :
         {std::array{-7, 13, 15}, {3, 16, 16}, {2000, 999, 999}, {-1000, 0, 999}}) {
        addActptMax(me, change);
        EXPECT_EQ(me.actionPointMax, most);
        EXPECT_EQ(me.actionPoints, points);
    }
}

TEST_F(PlayerRulesTest, ActionPointsComeBackOneByOne)
{
    me.actionPoints = 16;
    me.actionPointMax = 20;
    me.recoveredAt = 1000;
    const auto after = [this](std::time_t now) {
        checkActpt(me, now);
        return me.actionPoints;
    };
    EXPECT_EQ(after(1000 + kInterval - 1), 16);
    EXPECT_EQ(after(1000 + kInterval), 17);
    EXPECT_EQ(after(1000 + kInterval), 17);

    // The clock was put back, and forward again.
    EXPECT_EQ(after(10), 17);
    EXPECT_EQ(after(1000 + 2 * kInterval - 1), 17);

    // The player was away: one point comes back in each frame, up to the maximum.
    const std::time_t later = 100000;
    EXPECT_EQ(after(later), 18);
    EXPECT_EQ(me.recoveredAt, 1000 + 2 * kInterval);
    EXPECT_EQ(after(later), 19);
    EXPECT_EQ(after(later), 20);
    EXPECT_EQ(me.recoveredAt, later);

    // Points above the maximum are lost at the next recovery.
    me.actionPoints = 25;
    EXPECT_EQ(after(later + kInterval - 1), 25);
    EXPECT_EQ(after(later + kInterval), 20);
}

TEST_F(PlayerRulesTest, ExperienceBringsLevels)
{
    struct
    {
        int level, exp, gain;
        int levelAfter, expAfter;
    } const cases[] = {
        {1, 40, 59, 1, 99},      {1, 40, 60, 2, 0}, {1, 40, 60 + 200 + 300 + 5, 4, 5},
        {1, 150, 1, 2, 51},       // the server has made the level shorter since
        {11, 1000, 5000, 12, 0},  // the highest level
        {12, 0, 1000, 12, 0},    {3, 7, 0, 3, 7},   {3, 7, -50, 3, 7},
        {0, 0, 50, 0, 0},  // not loaded
    };
    for (const auto& c : cases) {
        me.level = c.level;
        me.exp = c.exp;
        me.actionPoints = 5;
        me.actionPointMax = 20;
        const int gained = c.levelAfter - c.level;
        EXPECT_EQ(addExp(me, c.gain, master.experience, user.levels), gained) << c.gain;
        EXPECT_EQ(me.level, c.levelAfter) << c.gain;
        EXPECT_EQ(me.exp, c.expAfter) << c.gain;
        EXPECT_EQ(me.actionPointMax, 20 + 2 * gained) << c.gain;
        EXPECT_EQ(me.actionPoints, gained > 0 ? me.actionPointMax : 5) << c.gain;
    }

    // Levels that the table lacks can't be reached.
    master.experience.take("1\t0\t100");
    me.level = 1;
    me.exp = 0;
    EXPECT_EQ(addExp(me, 5000, master.experience, user.levels), 1);
    EXPECT_EQ(me.exp, 0);
}

TEST_F(PlayerRulesTest, LevelsAndSalesBringTitles)
{
    setReply("/user_title/select.php", "1,1,0,0@2");
    load(user.titles);
    me.level = 9;
    EXPECT_EQ(user.addExp(900 + 1000), 2);
    EXPECT_EQ(told("/user_title/insert.php").size(), 0u);  // already owns the title for level 10

    // Each level is reported for the inviting friend, also after a failed connection.
    const std::string incentive = "/user_invite/incentive.php";
    setReply(incentive, "", 500);
    me.level = 9;
    me.exp = 0;
    user.addExp(900 + 1000);
    EXPECT_EQ(told(incentive).size(), 2u);
    setReply(incentive, "1");
    link.connectRetry();
    EXPECT_EQ(told(incentive).size(), 2u);

    user.setBuyCnt(0);
    user.setBuyCnt(10);
    user.setBuyCnt(11);
    EXPECT_EQ(told("/user_title/insert.php"),
              (std::vector<std::string>{"&param=3001&common_proc_ignore_flgs=1",
                                        "&param=3002&common_proc_ignore_flgs=1"}));
    EXPECT_EQ(user.titles.records(), (std::set<unsigned>{2, 3001, 3002}));
}

TEST_F(PlayerRulesTest, FillsTheActionPointsForStonesOrAnItem)
{
    master.items.take("70\t0\t0\t4");
    user.items.setItemData(70, 3);
    me.paidStones = 5;
    me.actionPoints = 2;
    me.actionPointMax = 20;
    setReply("/user_data/use_heal_actpt_item.php", "1,1,4");
    user.connectHealActpt();
    EXPECT_FALSE(user.checkConnectHealActpt());
    ASSERT_TRUE(stepUntil([this] { return user.checkConnectHealActpt(); }));
    EXPECT_EQ(me.actionPoints, 22);
    EXPECT_EQ(me.paidStones, 4);
    EXPECT_EQ(me.freeHeals, 4);
    EXPECT_EQ(user.items.getItemNum(70), 3);

    setReply("/user_data/use_heal_actpt_item.php", "1,0,5");
    user.connectHealActpt(70);
    ASSERT_TRUE(stepUntil([this] { return user.checkConnectHealActpt(); }));
    EXPECT_EQ(me.paidStones, 4);
    EXPECT_EQ(user.items.getItemNum(70), 2);
    EXPECT_EQ(told("/user_data/use_heal_actpt_item.php"),
              (std::vector<std::string>{"&set_free_setting=-1",
                                        "&set_free_setting=-1&heal_actpt_item_id=70"}));
}
