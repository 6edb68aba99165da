#include "GameLibs/UserData/Notifications.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "tests/GameLibs/UserData/UserStage.h"

namespace {

class LimitsTest : public UserStage
{
protected:
    LimitsTest()
        : UserStage("ACTPT_REC_TIME@60,MONSTER_RARITY_TYPE_ULTRA_RARE@5,MONSTER_TYPE_MAX@6")
    {
    }
};

}  // namespace

TEST_F(LimitsTest, NotificationsAreThoseAllowedAndNotYetDue)
{
    constexpr std::time_t kNow = 1000;
    const Notification made{50, "アイテムの作成が完了しました", "make1"};
    const Notification recovered{160, "行動値が全回復しました", "act"};
    const struct
    {
        int makeNotices, actionNotices, actionPoints;
        std::vector<Notification> pending;
    } cases[] = {{1, 1, 17, {made, recovered}},
                 {1, 0, 17, {made}},
                 {0, 1, 17, {recovered}},
                 {1, 1, 20, {made}},
                 {0, 1, 40, {}},
                 {0, 0, 17, {}}};
    for (const auto& [makeNotices, actionNotices, actionPoints, pending] : cases) {
        const _UserBaseData me{
            .actionPoints = actionPoints, .actionPointMax = 20, .recoveredAt = kNow - 20};
        const _UserSetting settings{.makeNotices = makeNotices, .actionNotices = actionNotices};
        EXPECT_EQ(pendingNotifications(me, settings, {{"make0", kNow}, {"make1", kNow + 50}}, kNow),
                  pending);
    }
}

TEST_F(LimitsTest, TheUnionGrowsWithExtensionAndLevel)
{
    master.extensions[static_cast<std::size_t>(ExtensionKind::Union)].take("1\t1\t0\n2\t1\t5");
    user.levels.take("2\t0\t1\t0\n3\t0\t2\t0\n4\t0\t4\t0");
    user.me.level = 3;
    user.setExtensionData(ExtensionKind::Union, 2);
    EXPECT_EQ(user.unionLimit(), 10 + 1 + 2 + 5);
    EXPECT_FALSE(user.isUnionFull());
    user.setExtensionData(ExtensionKind::Union, 4, true);
    EXPECT_EQ(told("/user_chara/update.php"),
              std::vector<std::string>{"&column_no=11&param=4&common_proc_ignore_flgs=1"});
    EXPECT_EQ(user.unionLimit(), 10 + 1 + 2 + 5) << "a level beyond the table";
}

TEST_F(LimitsTest, UltraRareMonstersGrowByACurveOfTheirOwn)
{
    master.monsters.take("10\tdark\t10\t0\t0\t2\t1002\t0\t4\n11\tultra\t11\t0\t0\t2\t2\t0\t5");
    master.monsterExp.take("2\t10:20\n8\t30:40");
    EXPECT_EQ(master.monsterExpNeeded(10, 2), 20);
    EXPECT_EQ(master.monsterExpNeeded(11, 1), 30);
    EXPECT_EQ(master.monsterExpNeeded(11, 3), 0);
    EXPECT_EQ(master.monsterExpNeeded(11, 0), 0);
}
