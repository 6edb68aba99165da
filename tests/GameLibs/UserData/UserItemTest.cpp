#include "GameLibs/Core/CPPMyStd.h"
#include "tests/GameLibs/UserData/UserStage.h"

namespace {

class UserItemTest : public UserStage
{
protected:
    UserItemTest() : UserStage("USER_ITEM_NUM_MAX@99,USER_CHARA_MAKE_LV_MAX@3") {}

    void SetUp() override
    {
        UserStage::SetUp();
        // Id, its kind in column 3, the recipes that it releases in column 14.
        const auto item = [](int id, int kind, const std::string& recipes) {
            return std::to_string(id) + "\t0\t0\t" + std::to_string(kind) +
                   "\t0\t\t\t\t0\t0\t0\t0\t0\t0\t" + recipes + "\n";
        };
        master.items.take(item(10, 1, "101_102") + item(11, 1, "0") + item(12, 1, "0") +
                          item(20, 2, "103") + item(21, 2, "") + item(30, 3, "") +
                          item(40, 4, "104"));
        // Id, kind, category.
        master.blends.take("101\t1\t0\n102\t2\t3\n103\t2\t4\n104\t2\t3\n105\t2\t3");
    }

    UserItem& items = user.items;
};

}  // namespace

TEST_F(UserItemTest, HoldsMaterialsAndSpecialItemsByNumber)
{
    setReply("/user_item/select.php", "1,5,0,0@10@95,0@11@0,0@20@3,0@999@4,0@40@2");
    setReply("/user_item_effect/select.php", "1,0,0");
    load(items);
    EXPECT_EQ(items.getHaveItemDataMap(1), (std::map<unsigned, int>{{10, 95}}));
    EXPECT_EQ(items.getHaveItemDataMap(4), (std::map<unsigned, int>{{40, 2}}));
    EXPECT_TRUE(items.getHaveItemDataMap(2).empty());
    EXPECT_EQ(items.getItemNum(20), 0);

    EXPECT_TRUE(items.checkItemProssess(10, 95));
    EXPECT_FALSE(items.checkItemProssess(10, 96));
    EXPECT_TRUE(items.checkItemProssess(11, 0));
    EXPECT_FALSE(items.checkItemProssess(12, 0));

    EXPECT_FALSE(items.checkItemOver(10, 4));
    EXPECT_TRUE(items.checkItemOver(10, 5));
    EXPECT_TRUE(items.checkItemOver(20, 1));
    EXPECT_TRUE(items.checkItemOver(999, 1));

    constexpr int kMost = std::numeric_limits<int>::max();
    EXPECT_TRUE(items.checkItemOver(10, kMost));
    for (const auto& [change, after] :
         {std::pair{3, 98}, {5, 99}, {-90, 9}, {-200, 0}, {4, 4}, {kMost, 99}}) {
        items.setItemData(10, change);
        EXPECT_EQ(items.getItemNum(10), after) << change;
    }
    items.setItemData(20, 5);
    EXPECT_EQ(items.getItemNum(20), 0);
    items.setItemData(12, -3);  // never held
    EXPECT_EQ(items.getItemNum(12), 0);
}

TEST_F(UserItemTest, EffectsComeOnceAndLastForATime)
{
    const auto at = [](const char* date) { return CPPMyStd::dateToUnixTime(date); };
    setReply("/user_item_effect/select.php",
             "1,3,0,0@0@a@1@7@2026-01-01 10:00:00,0@0@b@1@8@2026-01-01 12:00:00,"
             "0@0@c@4@7@2026-01-01 11:00:00");
    load(items);
    EXPECT_EQ(items.effects.isActiveEffect(1, 8), at("2026-01-01 12:00:00"));
    EXPECT_FALSE(items.effects.isActiveEffect(4, 8));
    EXPECT_EQ(items.effects.getActiveItemEffectType(1).size(), 2u);

    items.effects.sortUserItemEffect(at("2026-01-01 11:00:00"));
    EXPECT_FALSE(items.effects.isActiveEffect(1, 7));
    EXPECT_EQ(items.effects.getActiveItemEffectType(4).size(), 1u);

    asked();
    load(items);
    EXPECT_TRUE(told("/user_item_effect/select.php").empty());
}

// A recipe stays released after the item that released it is gone.
TEST_F(UserItemTest, OwningReleasesRecipes)
{
    using Ids = std::vector<unsigned>;
    setReply("/user_item/select.php", "1,1,0,0@10@1");
    load(items);
    EXPECT_EQ(user.make.getMakeReleaseList(1, 0), Ids{101});
    EXPECT_EQ(user.make.getMakeReleaseList(2, 0), Ids{102});

    setReply("/user_weapon/select.php", "1,1,0,0@1@20@2@@@@@@");
    load(user.weapons);
    items.setItemData(40, 1);
    setReply("/user_weapon/select.php", "1,0,0");  // sold
    load(user.weapons);
    EXPECT_EQ(user.make.getMakeReleaseList(2, 0), (Ids{102, 103, 104}));
    EXPECT_EQ(user.make.getMakeReleaseList(2, 3), (Ids{102, 104}));
}

TEST_F(UserItemTest, WeaponsAreOwnedOneByOne)
{
    using Ids = std::vector<unsigned>;
    UserWeapon& weapons = user.weapons;
    setReply(
        "/user_weapon/select.php",
        "1,4,0,0@1@21@2@4@50@60@0@7@8,0@2@20@2@0@0@0@0@0@0,0@4@21@2@0@0@0@0@0@0,0@5@30@3@@@@@@");
    load(weapons);
    EXPECT_EQ(weapons.find(1).plus, 4);
    EXPECT_EQ(weapons.find(1).defence, 60);
    EXPECT_EQ(weapons.find(1).attackBonus, 7);
    EXPECT_EQ(weapons.getWeaponHaveNum(21), 2);
    EXPECT_EQ(weapons.getWeaponIDByType(3), Ids{5});
    EXPECT_EQ(weapons.getWeaponDataByID({21, 20}), (Ids{1, 2, 4}));
    EXPECT_EQ(weapons.getWeaponDataByID({21, 20}, true), (Ids{2, 1, 4}));

    _UserWeaponData refined = weapons.find(1);
    refined.plus = 5;
    weapons.updateWeaponData(1, refined);
    EXPECT_EQ(weapons.find(1).plus, 5);
    EXPECT_EQ(told("/user_weapon/update.php"), std::vector<std::string>{"&param0=1,5"});
}

TEST_F(UserItemTest, TheWorkshopHasAsManyPlacesAsThereAreLevels)
{
    setReply("/user_make/select.php",
             "1,3,0,0@1@102@2200000000@0@5@6@2,0@2@0@0@0@0@0@0,0@3@-1@0@0@0@0@0,0@4@0@0@0@0@0@0");
    load(user.make);
    ASSERT_EQ(user.make.slots().size(), 3u);
    _MakeSlotData slot = user.make.slots()[0];
    EXPECT_EQ(slot.recipeId, 102);
    EXPECT_EQ(slot.finish, 2200000000);
    EXPECT_EQ(slot.count, 2);
    EXPECT_EQ(slot.defenceBonus, 6);
    EXPECT_EQ(user.make.slots()[2].recipeId, -1);

    user.make.setMakeSlot(1, slot, true);
    user.make.setMakeSlot(0, {}, false);
    EXPECT_EQ(user.make.slots()[0].recipeId, 0);
    EXPECT_EQ(told("/user_make/update.php"),
              std::vector<std::string>{"&param=2,102,2200000000,5,6,2"});

    // A reply without slots is an error, which Retry can mend.
    setReply("/user_make/select.php", "1,0,0");
    user.make.select();
    waitForReplies();
    EXPECT_FALSE(user.make.checkSelect());
    EXPECT_EQ(above.shown, (std::vector<Above::Shown>{{Notice::ConnectError, 0, ""}}));
    // Fields after the last slot are none of the game's business.
    setReply("/user_make/select.php", "1,1,0,0@1@0@0@0@0@0@0,0");
    link.connectRetry();
    EXPECT_TRUE(stepUntil([this] { return user.make.checkSelect(); }));
}
