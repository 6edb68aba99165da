#include "tests/GameLibs/UserData/UserStage.h"

namespace {

using SmallTablesTest = UserStage;

ShopSellData offer(unsigned shopId, int limit, bool onSale = false)
{
    ShopSellData offer;
    offer.shopId = shopId;
    offer.limit = limit;
    offer.onSale = onSale;
    return offer;
}

constexpr const char* kBonus = "/user_stone_buy_bonus/select.php";
constexpr const char* kBonusUpdate = "/user_stone_buy_bonus/update.php";

}  // namespace

TEST_F(SmallTablesTest, ReadsAvatarsAndLoginBonuses)
{
    setReply("/user_avatar/select.php", "1,2,0,20,3");
    load(user.avatars);
    user.avatars.addAvatarData(12);
    user.avatars.addAvatarData(12);
    EXPECT_EQ(user.avatars.records(), (std::set<unsigned>{3, 12, 20}));

    setReply("/user_login_bonus/select.php", "1,2,0,0@1@30,0@2@100");
    load(user.loginBonus);
    EXPECT_EQ(user.loginBonus.records(), (std::map<unsigned, int>{{1, 30}, {2, 100}}));
}

TEST_F(SmallTablesTest, AnInviterIsRegisteredOnce)
{
    setReply("/user_invite/check.php", "1,0");
    load(user.invitation);
    user.invitation.insertInviteData(7);  // found in an ordinary search
    for (const std::uint32_t id : {8, 9}) {
        user.invitation.invitePending = true;
        user.invitation.insertInviteData(id);
    }
    EXPECT_EQ(told("/user_invite/insert.php"),
              std::vector<std::string>{"&invite_own_id=8&common_proc_ignore_flgs=1"});

    setReply("/user_invite/check.php", "1,1");
    load(user.invitation);
    EXPECT_TRUE(user.invitation.isInvited());
}

TEST_F(SmallTablesTest, ThePictureBookKnowsFamilies)
{
    master.monsters.take("1203\t\t120\t0\t0\t0\t1005\n1204\t\t120\t0\t0\t0\t5");
    master.items.take("31\t0\t0\t2\n32\t0\t0\t3");
    setReply("/user_monster_get_log/select.php", "1,2,0,1203,1204");
    load(user.pictureBook);
    using Ids = std::set<unsigned>;
    EXPECT_EQ(user.pictureBook.obtainedMonsters(), (Ids{1203, 1204}));

    EXPECT_EQ(user.pictureBook.groups(5), Ids{120});
    EXPECT_EQ(user.pictureBook.groupMonsters(120), (Ids{1203, 1204}));

    setReply("/user_monster_get_log/select.php", "1,0,0,");
    load(user.pictureBook);
    EXPECT_TRUE(user.pictureBook.obtainedMonsters().empty());

    setReply("/user_weapon_get_log/select.php", "1,2,0,31,32");
    user.pictureBook.createUserWeaponGetLog();
    ASSERT_TRUE(stepUntil([this] { return user.pictureBook.checkUserWeaponGetLog(); }));
    EXPECT_EQ(user.pictureBook.obtainedWeapons(), Ids{31});
    EXPECT_EQ(user.pictureBook.obtainedItems(), Ids{32});
}

TEST_F(SmallTablesTest, AWaitingStoneBonusIsCollectedQuietly)
{
    setReply(kBonus, "1,0@0@1@2@3@4@5@6,1,0,0");
    load(user.stoneBuyBonus);
    EXPECT_EQ(user.stoneBuyBonus.purchases(), (std::array{1, 2, 3, 4, 5, 6}));
    EXPECT_TRUE(user.stoneBuyBonus.hasBeginnerBonus());
    EXPECT_TRUE(told(kBonusUpdate).empty());

    setReply(kBonus, "1,0@0@1@2@3@4@5@6,1,0,1");
    setReply(kBonusUpdate, "1,1,1,0@0@7@2@3@4@5@6,0,1,1");
    load(user.stoneBuyBonus);
    EXPECT_EQ(told(kBonusUpdate), std::vector<std::string>{"&now_buy_id=0"});
    EXPECT_EQ(user.stoneBuyBonus.purchases()[0], 7);
    EXPECT_FALSE(user.stoneBuyBonus.hasBeginnerBonus());
    EXPECT_FALSE(user.stoneBuyBonus.lastBonus().stones);
}

TEST_F(SmallTablesTest, ReadsTheBonusOfAStonePurchase)
{
    struct
    {
        const char* reply;
        bool stones, reward, beginner;
    } const cases[] = {
        {"1,1,0,,0,0,0", true, false, false},
        {"1,0,1,,0,0,0", false, true, false},
        {"1,0,1,,0,1,0", true, true, true},
    };
    for (const auto& [reply, stones, reward, beginner] : cases) {
        setReply(kBonusUpdate, reply);
        user.stoneBuyBonus.updateGetStoneBuyBonus(2);
        ASSERT_TRUE(stepUntil([this] { return user.stoneBuyBonus.checkGetStoneBuyBonus(); }));
        EXPECT_EQ(user.stoneBuyBonus.lastBonus().stones, stones) << reply;
        EXPECT_EQ(user.stoneBuyBonus.lastBonus().reward, reward) << reply;
        EXPECT_EQ(user.stoneBuyBonus.lastBonus().beginner, beginner) << reply;
    }
}

TEST_F(SmallTablesTest, ShopsCountWhatWasBought)
{
    user.shop.selectUserShopBuyNum({offer(4, 0)});
    EXPECT_TRUE(user.shop.checkSelect());
    setReply("/user_shop/get_buy_num.php", "1,5:3@0:9@7:1");
    user.shop.selectUserShopBuyNum({offer(5, 3), offer(6, 0), offer(7, 1, true)});
    ASSERT_TRUE(stepUntil([this] { return user.shop.checkSelect(); }));
    user.shop.countPurchase(7);
    EXPECT_EQ(user.shop.getBuyNum(5), 3);
    EXPECT_EQ(user.shop.getBuyNum(7), 2);
    EXPECT_EQ(user.shop.getBuyNum(0), 0);
    EXPECT_EQ(told("/user_shop/get_buy_num.php"), std::vector<std::string>{"&get_ids=,5:0,7:1"});

    setReply("/soul_shop/user_soul_list.php", "1,2:3\t1\n4\t8\n");
    load(user.soulShop);
    EXPECT_EQ(user.soulShop.getTradeNum(4), 8);
    setReply("/soul_shop/user_soul_list.php", "1,0:");
    load(user.soulShop);
    EXPECT_EQ(user.soulShop.getTradeNum(4), 0);

    setReply("/user_gacha_point/select.php", "1,340@1,1:2@3:1");
    user.gachaPoints.createUserGachaPointData(6);
    ASSERT_TRUE(stepUntil([this] { return user.gachaPoints.checkSelect(); }));
    EXPECT_EQ(user.gachaPoints.points(), 340);
    EXPECT_TRUE(user.gachaPoints.isNew());
    EXPECT_EQ(user.gachaPoints.getTradeNum(3), 1);
    EXPECT_EQ(told("/user_gacha_point/select.php"), std::vector<std::string>{"&holding_id=6"});
}
