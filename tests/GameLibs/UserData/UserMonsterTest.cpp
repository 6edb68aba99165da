#include <algorithm>
#include <set>

#include "tests/GameLibs/UserData/UserStage.h"

namespace {

class UserMonsterTest : public UserStage
{
protected:
    UserMonsterTest()
        : UserStage(
              "MONSTER_TYPE_HUMAN@6,MONSTER_RARITY_TYPE_NORMAL@1,MONSTER_RARITY_TYPE_RARE@2,"
              "MONSTER_RARITY_TYPE_HIGH_RARE@3,MONSTER_RARITY_TYPE_SUPER_RARE@4,"
              "MONSTER_RARITY_TYPE_ULTRA_RARE@5,USER_MONSTER_NORMAL_PLUS_MAX@10,"
              "USER_MONSTER_ULTRA_RARE_PLUS_MAX@99")
    {
    }

    void SetUp() override
    {
        UserStage::SetUp();
        // Unique id, kind, level, experience, plus, skill, weapon, guard, -, style, favourite.
        setReply("/user_monster/select.php",
                 "1,3,0,0@5@301@40@120@3@7@21@22@0@905@1,0@7@302@20@9@9@0@0@0@0@0@0,"
                 "0@9@303@1@0@0@0@31@0@0@0@0");
        load(user.monsters);
        asked();
    }

    UserMonster& monsters = user.monsters;
};

}  // namespace

TEST_F(UserMonsterTest, EvolutionFusionAndSaleBringWhatElseChanges)
{
    const std::string stamp = "/user_data/select.php";
    const std::string mail = "/user_mail/select.php";
    const std::string quests = "/user_monsters_quest/release_check.php";
    setReply(stamp, "1,1,@@@@@");

    monsters.evolUserMonster(0, 3);
    monsters.composeUserMonster(5, {});
    monsters.sellUserMonster({});
    EXPECT_TRUE(askedPaths().empty());

    setReply("/user_monster/compose.php", "1");
    monsters.composeUserMonster(5, {7, 9});
    EXPECT_FALSE(monsters.checkComposeUserMonster());
    ASSERT_TRUE(stepUntil([this] { return monsters.checkComposeUserMonster(); }));
    const auto requests = asked();
    ASSERT_EQ(requests.size(), 4u);
    EXPECT_EQ(requests[0].body, "own_id=42&os_type=2&base_id=5&compose_ids=7,9&ultra=1");
    EXPECT_EQ(requests[1].path, stamp);
    EXPECT_EQ(requests[2].path, mail);
    EXPECT_EQ(requests[3].path, quests);

    // The connection fails at first: nothing else is loaded before the second try succeeds.
    setReply("/user_monster/sell.php", "", 500);
    monsters.sellUserMonster({7, 9});
    waitForReplies();
    EXPECT_FALSE(monsters.checkSellUserMonster());
    EXPECT_EQ(askedPaths(), std::vector<std::string>{"/user_monster/sell.php"});
    setReply("/user_monster/sell.php", "1");
    link.connectRetry();
    ASSERT_TRUE(stepUntil([this] { return monsters.checkSellUserMonster(); }));
    EXPECT_EQ(askedPaths(), (std::vector<std::string>{"/user_monster/sell.php", stamp, mail}));

    for (const auto& [reply, expired] : {std::pair{"1,0", true}, {"1", false}}) {
        setReply("/user_monster/evol.php", reply);
        monsters.evolUserMonster(5, 3);
        ASSERT_TRUE(stepUntil([this] { return monsters.checkEvolUserMonster(); }));
        EXPECT_EQ(monsters.isEvolutionExpired(), expired);
    }
    EXPECT_EQ(monsters.records().size(), 3u);  // the screens change the records themselves
}

TEST_F(UserMonsterTest, EquipmentChangesAtOnceAndNoChangeIsLost)
{
    const std::string path = "/user_monster/update.php";
    setReply(path, "", 500);
    monsters.setAtkWeaponID(9, 0);
    monsters.setAtkWeaponID(7, 31);
    monsters.setDefWeaponID(7, 32);
    monsters.setAtkWeaponID(1000, 31);  // not the player's
    EXPECT_EQ(monsters.find(9).weaponId, 0u);
    EXPECT_EQ(monsters.find(7).weaponId, 31u);
    EXPECT_EQ(monsters.find(7).guardId, 32u);
    const auto expectRepeated = [&](const std::set<std::string>& changes) {
        const auto toldNow = [&] {
            const std::vector<std::string> bodies = told(path);
            return std::set(bodies.begin(), bodies.end());
        };
        EXPECT_EQ(toldNow(), changes);
        setReply(path, "1");
        link.connectRetry();
        EXPECT_EQ(toldNow(), changes);
    };
    expectRepeated({"&param0=9,6:0", "&param0=7,6:31", "&param0=7,7:32"});

    // The same for several at once.
    setReply(path, "", 500);
    monsters.setWeapons({{9, 31, 0}});
    monsters.setWeapons({{5, 21, 0}, {7, 0, 32}});
    expectRepeated({"&param0=9,6:31,7:0", "&param0=5,6:21,7:0&param1=7,6:0,7:32"});

    monsters.removeAllWeapons();
    ASSERT_TRUE(stepUntil([this] { return monsters.checkRemoveAllWeapons(); }));
    for (const auto& [uniqueId, monster] : monsters.records()) {
        EXPECT_EQ(monster.weaponId + monster.guardId, 0u);
    }
}

TEST_F(UserMonsterTest, ErasingStopsAtTheFirstMonsterNotOwned)
{
    const std::string path = "/user_monster/delete.php";
    monsters.eraseSlot({5, 8, 7}, true);
    monsters.eraseSlot({8}, true);
    EXPECT_EQ(monsters.find(5).monsterId, 0u);
    EXPECT_EQ(monsters.records().size(), 2u);
    monsters.removeUserMonster(7, true);
    monsters.removeUserMonster(9);  // sold
    EXPECT_TRUE(monsters.records().empty());
    EXPECT_EQ(told(path), (std::vector<std::string>{"&ids=5", "&ids=7"}));
}

TEST_F(UserMonsterTest, WhatTheGameAddsIsLoadedFromTheServer)
{
    setReply("/user_monster/insert.php", "1");
    setReply("/user_weapon/insert.php", "1");
    setReply("/user_monster/select.php", "1,1,0,0@11@301@1@@@@@@@@");
    setReply("/user_weapon/select.php", "1,1,0,0@22@501@2@@@@@@");
    monsters.addMonsterData({{.monsterId = 301, .level = 4, .exp = 5, .plus = 6, .skillId = 7},
                             {.monsterId = 302, .level = 1}});
    user.weapons.addWeaponData({{501, 9, 2, 30, 40, 5, 6}});
    ASSERT_TRUE(stepUntil([this] {
        const bool hasMonsters = monsters.checkMonsterAddRequestData();
        return user.weapons.checkWeaponAddRequestData() && hasMonsters;
    }));
    EXPECT_EQ(monsters.records().begin()->first, 11u);
    EXPECT_EQ(user.weapons.records().begin()->first, 22u);
    user.weapons.deleteWeaponData(22, true);
    EXPECT_TRUE(user.weapons.records().empty());

    auto bodies = told();
    using Bodies = std::vector<std::string>;
    EXPECT_EQ(bodies["/user_monster/insert.php"], Bodies{"&param0=301,4,5,6,7&param1=302,1,0,0,0"});
    EXPECT_EQ(bodies["/user_weapon/insert.php"], Bodies{"&param0=501,2,30,40,5,6"});
    EXPECT_EQ(bodies["/user_weapon/delete.php"], Bodies{"&ids=22"});
}

TEST_F(UserMonsterTest, ASuccessWithoutACountEmptiesNoTable)
{
    setReply("/user_weapon/select.php", "1,1,0,0@21@501@2@@@@@@");
    load(user.weapons);
    setReply("/user_weapon/select.php", "OK");
    setReply("/user_monster/select.php", "1");
    setReply("/user_party/select.php", "OK");
    user.parties.select();
    user.weapons.select();
    monsters.select();
    waitForReplies();
    EXPECT_FALSE(user.weapons.checkSelect());
    EXPECT_FALSE(monsters.checkSelect());
    EXPECT_FALSE(user.parties.checkSelect());
    EXPECT_EQ(user.weapons.records().size(), 1u);
    EXPECT_EQ(monsters.records().size(), 3u);
    EXPECT_FALSE(above.shown.empty());  // the error popup, with Retry
}

TEST_F(UserMonsterTest, GrowsAndBecomesAnother)
{
    // Kind, …, type, …, rarity, …, highest level.
    const auto monster = [](int id, int type, int rarity, int maxLevel) {
        return std::to_string(id) + "\tname\t0\t0\t0\t0\t" + std::to_string(type) + "\t0\t" +
               std::to_string(rarity) + "\t\t0\t0\t0\t0\t" + std::to_string(maxLevel) + "\n";
    };
    master.monsters.take(monster(301, 1, 1, 50) + monster(302, 1, 1, 30) + monster(304, 1, 5, 99) +
                         monster(305, 6, 5, 99));

    struct
    {
        unsigned kind;
        int most;
    } const cases[] = {{301, 10}, {302, 9}, {304, 99}, {305, 0}, {999, 0}};
    for (const auto& [kind, most] : cases) {
        monsters.changeMonsterID(5, kind);
        monsters.addPlus(5, 3);
        EXPECT_EQ(monsters.find(5).plus, std::min(most, 3)) << kind;
        monsters.addPlus(5, 500);
        EXPECT_EQ(monsters.find(5).plus, most) << kind;
    }

    monsters.changeMonsterID(7, 302);
    EXPECT_EQ(monsters.find(7).level, 20);
    EXPECT_EQ(monsters.find(7).exp, 9);
    EXPECT_EQ(monsters.find(7).plus, 0);
}
