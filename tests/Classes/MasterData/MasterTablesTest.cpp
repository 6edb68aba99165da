#include <gtest/gtest.h>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "tests/GameLibs/GameData/GameStage.h"

namespace {

using Ids = std::vector<unsigned>;
using Numbers = std::vector<int>;

std::time_t at(const char* time)
{
    return CPPMyStd::dateToUnixTime(std::string("2024-05-01 ") + time);
}

}  // namespace

// --- Columns with rules of their own

TEST(MasterTablesTest, TreasuresPushAnEnemysLastColumnsAlong)
{
    CharacterMaster monsters;
    monsters.take(
        "101\tBone\t101\t7\t0\t2\t1002\t11\t3\t\t10\t8\t3\t2\t40\t0\t1_2\t-\t-\t-\t20\t21\t0\n"
        "9001\tHero\t9001\t8\t1\t3\t6\t0\t2\t\t1\t2\t0\t0\t1\t0\t1_2\t1:2:0:48_1:3:1101:1\t\t19\t"
        "20\t2_5\n"
        "9002\tPoor\t9002\t8\t1\t3\t6\t0\t2\t\t1\t2\t0\t0\t1\t0\t\t\t18\t19\t20");
    const _CharacterData& monster = monsters.find(101);
    EXPECT_EQ(monster.tribe(), 2);
    EXPECT_TRUE(monster.isDark());
    EXPECT_EQ(monster.urSkillId, 21);

    const _CharacterData& enemy = monsters.find(9001);
    EXPECT_EQ(enemy.enemyActions, (Numbers{2, 5}));
    EXPECT_EQ(monsters.find(9002).urSkillId, 19);
    EXPECT_EQ(monsters.getCharacterSelectData(2), Ids{101});
}

TEST(MasterTablesTest, SomeMonstersPicturesComeWithTheApplication)
{
    CharacterMaster monsters;
    monsters.take("432\tBone\t101\t100122\n431\tHero\t9001\t7");
    for (const unsigned id : {1u, 5u, 101u, 431u, 451u, 100'001u, 1'000'175u}) {
        EXPECT_TRUE(monsters.checkResourceImageCharacter(id)) << id;
    }
    for (const unsigned id : {0u, 6u, 432u, 435u, 452u, 100'000u, 1'000'176u}) {
        EXPECT_FALSE(monsters.checkResourceImageCharacter(id)) << id;
    }
    EXPECT_TRUE(monsters.checkResourceImageCharacter(432, true));
    EXPECT_FALSE(monsters.checkResourceImageCharacter(431, true));
}

TEST(MasterTablesTest, TheListOfAKindsRecipesLeavesOutRecipe0)
{
    BlendMaster recipes;
    recipes.take("0\t2\n5\t2\n3\t2\n4\t1");
    EXPECT_EQ(recipes.getBlendSelectDataMap(2).size(), 3u);
    const std::vector<_BlendData> list = recipes.getBlendSelectDataVector(2);
    ASSERT_EQ(list.size(), 2u);
    EXPECT_EQ(list[0].id, 3u);
}

TEST(MasterTablesTest, ItemsSayWhoMayCarryThemAndWhatTheyAreGoodFor)
{
    ItemMaster items;
    items.take(
        "1\t0\t1\t2\t3\tsword\ta#nb\tc\t0\t0\t5\t1\t2\t3\t7_8\t10\t1.5\t\t4\t\n"
        "2\t0\t1\t2\t5\tbow\t\t\t0\t0\t5\t2\t2\t3\t0\t0\t1\t0\t4\t5:8_7:6\n"
        "3\t0\t1\t2\t4\taxe\t\t\t0\t0\t5\t2\t2\t3\t0\t0\t1\t1_4\t4\t0\n"
        "4\t0\t1\t4\t3\tdrop\t\t\t0\t0\t5\t2\t2\t3\t0\t0\t1\t3\t0\t0");
    EXPECT_EQ(items.find(1).text, "a\nb");
    EXPECT_EQ(items.find(1).gaugeSpeed, 1.5);
    EXPECT_EQ(items.find(1).tribes, Numbers{});
    EXPECT_EQ(items.find(2).tribes, Numbers{});
    EXPECT_EQ(items.find(3).tribes, (Numbers{1, 4}));
    EXPECT_EQ(items.find(4).tribes, Numbers{3});
    EXPECT_EQ(items.find(1).summons, Numbers{0});
    EXPECT_EQ(items.find(2).summons, (Numbers{5, 6}));
    EXPECT_EQ(items.find(2).collaborations, Numbers{7});

    EXPECT_EQ(items.getItemSelectIDVector(2), (Ids{1, 2, 3}));
    EXPECT_EQ(items.getItemSelectIDVector(2, 2), (Ids{2, 3}));
    EXPECT_EQ(items.getItemSelectIDVector(2, 0, {3, 5}), (Ids{1, 2}));
}

TEST(MasterTablesTest, WhatIsDoneInABattleKeepsItsListsApart)
{
    ActionMaster actions;
    actions.take("7\t1\t2\t3\t4\t5.5\t6\t7\tHit\t1\t2\t3\t4\t5\t6\t3_1\t16\t17\t18\t19");
    EXPECT_EQ(actions.find(7).conditions[0].to, 3);
    EXPECT_EQ(actions.find(7).conditions[1].kind, 4);
    EXPECT_EQ(actions.find(7).cycle, (Numbers{3, 1}));
    EXPECT_EQ(actions.find(7).presentation, 19);

    SkillMaster skills;
    skills.take(
        "0\t0\tUnused\t6\t1\t2\t2\t0\t0\tUnused\t0\t0\n"
        "5\t0\tRoar\t6\t3_7_9\t1.25\t2\t3\t4\tAll#nroar\t10\t11");
    EXPECT_EQ(skills.find(0).name, "");
    EXPECT_EQ(skills.find(5).subKind(), 3);
    EXPECT_EQ(skills.find(5).subKinds, (Numbers{3, 7, 9}));
    EXPECT_EQ(skills.find(5).values, (std::array<float, 4>{1.25f, 2, 3, 4}));
    EXPECT_EQ(skills.find(5).guestSkillId, 11);

    UrSkillMaster urSkills;
    urSkills.take("3\tEnd\t12\t20\t15\t4_1\t6\t7\t8\t9\t1.5\t11\t12\t13\t14\t15\t16\t17\t18\tinfo");
    EXPECT_EQ(urSkills.find(3).effects[0].value, 1.5f);
    EXPECT_EQ(urSkills.find(3).effects[1].subKind, 15);
    EXPECT_EQ(urSkills.find(3).seconds, 18);

    CommandMaster commands;
    commands.take("1\tCut\tAll#nat once\t1\t-2\t10\t3.5\t0\n2\tWait\t\t1\t0\t0\t0\t0");
    EXPECT_EQ(commands.find(1).damageFactor, 1);
    EXPECT_EQ(commands.find(1).detail, "All\nat once");
    EXPECT_EQ(commands.find(2).damageFactor, 0);
}

TEST(MasterTablesTest, TitlesOfTalksStandWhereTheyAreLookedFor)
{
    DialogSubMaster titles;
    titles.take(
        "1\t20\tgate\t3\t0\t0\t0\n"
        "1\t20\tfeast\t0\t0\t9\t0\n"
        "2\t101\tbones\t0\t0\t9\t1\t3_15\n"
        "3\t101\tgrave\t0\t0\t0\t1");
    EXPECT_EQ(titles.titles(1).at(20).title, "gate");
    EXPECT_EQ(titles.eventTitles(1).at(20).title, "feast");
    ASSERT_EQ(titles.questTitles(101).size(), 2u);
    EXPECT_EQ(titles.questTitles(101)[0].stage, 15);
    EXPECT_EQ(titles.questTitles(101)[1].difficulty, 0);
    EXPECT_TRUE(titles.titles(2).empty());
}

// --- Times

TEST(MasterTablesTest, MonstersEvolveWithinTheRecipesTime)
{
    EvolveMaster evolutions;
    evolutions.take(
        "1\t5\t6\t11:2\t0:0\t0:0\t0:0\t12:3\t900\t0\t\t\n"
        "2\t5\t7\t0\t0\t0\t0\t0\t900\t1\t2024-05-01 10:00:00\t2024-05-01 12:00:00\n"
        "3\t6\t7\t0\t0\t0\t0\t0\t900\t0\t\t");
    EXPECT_EQ(evolutions.find(1).materials[4].count, 3);
    EXPECT_EQ(evolutions.getEvolAfterList(5, at("09:59:59")), Ids{1});
    EXPECT_EQ(evolutions.getEvolAfterList(5, at("10:00:00")), (Ids{1, 2}));
    EXPECT_EQ(evolutions.getEvolAfterList(5, at("12:00:00")), (Ids{1, 2}));
    EXPECT_EQ(evolutions.getEvolAfterList(5, at("12:00:01")), Ids{1});
}

TEST(MasterTablesTest, TheShopSellsByTime)
{
    const std::string day = "2024-05-01 00:00:00\t2024-05-01 20:00:00\t";
    const std::string noon = "2024-05-01 12:00:00\t2024-05-01 13:00:00\t";
    ShopMaster shop;
    shop.take("1\t9\t8:9:1\t2\tone\t\t2\t30\t" + day + "8:9:1\t5\t1\t20\t" + noon + "7\t3\t0\t1\n" +
              "2\t9\t8:9:1\t2\ttwo\t\t2\t40\t" + noon + "0\t0\t0\t0\t\t\t0\t0\t0\t1\n" +
              "3\t9\t8:9:1\t2\tthree\t\t2\t50\t" + day + "0\t0\t0\t0\t\t\t0\t0\t0\t3");
    const auto offers = [&shop](const char* time) {
        std::string text;
        for (const ShopSellData& offer : shop.createSellList(at(time))) {
            text += std::to_string(offer.shopId) + (offer.onSale ? "!" : ":") +
                    std::to_string(offer.sets) + "/" + std::to_string(offer.price) + "/" +
                    std::to_string(offer.limit) + " ";
        }
        return text;
    };
    EXPECT_EQ(offers("11:59:59"), "3:2/50/0 1:2/30/7 ");
    EXPECT_EQ(offers("13:00:00"), "3:2/50/0 1!5/20/3 2:2/40/0 ");
    EXPECT_EQ(offers("20:00:01"), "");
}

// --- The monsters' quests

TEST(MasterTablesTest, AClearedDifficultyRaisesTheWholeFamily)
{
    MonstersQuestMaster quests;
    quests.take(
        "1\t101\t1\t0\t11:12\t0_7\t0:0_5:1\t1:1.1\t0\n"
        "2\t101\t2\t0\t11:12:13\t3_7\t8:200101_0:0_6:2\t1:1.2_2:1\t4");
    const auto& first = quests.getMonstersQuestDataTribeGroup(101, 1);
    EXPECT_TRUE(first.members.empty());
    EXPECT_TRUE(first.rewards.empty());
    const auto& second = quests.getMonstersQuestDataTribeGroup(101, 2);
    EXPECT_EQ(second.dungeons.size(), 3u);
    EXPECT_EQ(second.members, (std::set<unsigned>{3, 7}));
    ASSERT_EQ(second.rewards.size(), 1u);
    EXPECT_EQ(second.rewards[0].id, 200101);
    EXPECT_EQ(quests.getMonstersQuestDataTribeGroup(102).size(), 0u);

    const double power[] = {1, 1, 1.1, 1.2, 1};
    const double urSkill[] = {0, 0, 0, 1, 0};
    for (int step = 0; step < 5; ++step) {
        EXPECT_EQ(quests.getCompleteBonus(101, MonstersQuestMaster::kPower, step), power[step]);
        EXPECT_EQ(quests.getCompleteBonus(101, MonstersQuestMaster::kUrSkill, step), urSkill[step]);
    }
}

using MasterRequestsTest = GameStage;

TEST_F(MasterRequestsTest, AQuestsTalksComeStageByStage)
{
    MonstersQuestMaster quests;
    setReply("/monsters_quest/dialog.php", "1,12@5@3@A#nB@0@6@300@C@0,13@7@1@D@0@8@1");
    quests.createMonstersQuestDialogData(101, 2, 3);
    ASSERT_TRUE(stepUntil([&] { return quests.checkCreateMonstersQuestDialogData(); }));
    EXPECT_EQ(asked()[0].body, "own_id=42&os_type=2&tribe_id=101&difficulty=2&stage=3");
    ASSERT_EQ(quests.talks[12].size(), 2u);
    EXPECT_EQ(quests.talks[12][0].text, "A\nB");
    EXPECT_EQ(quests.talks[12][1].speaker, 6);
    EXPECT_EQ(quests.talks[12][1].display, 44);
    EXPECT_EQ(quests.talks[13].size(), 1u);  // the other line has lost its text
}

TEST_F(MasterRequestsTest, ShopsLoadWhatTheyNeed)
{
    MasterData master;
    setReply("/csv/master.php", "1,5\t9");
    setReply("/soul_shop/soul_shop_list.php", "1,7\t1\t8\tdrops\tthree#nof them\t60\t3\n9\t2\t5");
    master.masterSelectLoadStart({&master.shop, &master.soulShop}, true);
    ASSERT_TRUE(stepUntil([&] { return master.isEndMasterSelectLoad(); }));
    EXPECT_EQ(master.shop.find(5).usual.itemId, 9);
    ASSERT_EQ(master.soulShop.trades().size(), 2u);
    EXPECT_EQ(master.soulShop.trades()[0].text, "three\nof them");

    EXPECT_EQ(askedPaths(), (std::vector<std::string>{"/csv/master.php", "/system/time.php",
                                                      "/soul_shop/soul_shop_list.php"}));
}
