#include "GameLibs/UserData/Records/UserBaseData.h"
#include "standin/server/Server.h"
#include "tests/GameLibs/UserData/UserStage.h"

namespace {

// The veteran, against the stand-in server.
class BooksTest : public UserStage
{
protected:
    void SetUp() override
    {
        UserStage::SetUp();
        setServerHost(server.address());
        DefineData::getInstance().httpConnect();
        master.create();
        ASSERT_TRUE(stepUntil([this] {
            return DefineData::getInstance().checkRequestData() && master.checkComplete(1) == 1;
        }));
        loadAll(user);
    }

    void loadAll(UserData& player)
    {
        player.selectDataLoad({&player.dataColumns, &player.charaColumns, &player.items,
                               &player.make, &player.monsters, &player.weapons, &player.parties});
        ASSERT_TRUE(stepUntil([&player] { return player.checkSelectDataLoad(); }));
    }

    standin::Server server;
};

}  // namespace

// After the player's changes, the game has the same numbers as the server.
TEST_F(BooksTest, GameAndServerKeepTheSame)
{
    UserMonster& monsters = user.monsters;
    ASSERT_EQ(monsters.records().size(), 60u);

    // Monster 5 grows by 41 and 42; 43 is sold.
    const int plus = monsters.find(5).plus;
    monsters.composeUserMonster(5, {41, 42});
    ASSERT_TRUE(stepUntil([&] { return monsters.checkComposeUserMonster(); }));
    monsters.eraseSlot({41, 42});
    monsters.addPlus(5, 2);
    EXPECT_EQ(monsters.find(5).plus, plus + 2);
    monsters.sellUserMonster({43});
    ASSERT_TRUE(stepUntil([&] { return monsters.checkSellUserMonster(); }));
    monsters.eraseSlot({43});

    // Monster 12 takes the weapon of monster 1 and a new guard.
    const unsigned weapon = monsters.find(1).weaponId;
    monsters.setAtkWeaponID(1, 0);
    monsters.setAtkWeaponID(12, weapon);
    monsters.setWeapons({{2, 0, 0}, {12, weapon, 22}});
    _UserWeaponData refined = user.weapons.find(weapon);
    ++refined.plus;
    user.weapons.updateWeaponData(weapon, refined);

    user.parties.setPartyMonsterStatus(0, 12);
    user.parties.setPartyMonsterStatus(3, 0, true);
    user.parties.setSelectPartyNum(3);
    user.parties.partyLockFree();

    _MakeSlotData place = user.make.slots()[3];
    place.recipeId = 1003;
    place.count = 1;
    place.finish = 1700000000;
    user.make.setMakeSlot(3, place, true);

    user.connectHealActpt();
    ASSERT_TRUE(stepUntil([&] { return user.checkConnectHealActpt(); }));

    UserData server{master};
    loadAll(server);
    EXPECT_EQ(monsters.records(), server.monsters.records());
    EXPECT_EQ(user.weapons.records(), server.weapons.records());
    EXPECT_EQ(user.parties.data(), server.parties.data());
    EXPECT_EQ(user.make.slots(), server.make.slots());
    EXPECT_EQ(user.me.paidStones + user.me.freeStones, server.me.paidStones + server.me.freeStones);
    EXPECT_EQ(user.me.actionPoints, server.me.actionPoints);
}
