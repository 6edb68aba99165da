#include "Classes/Adventure/Departure/EntryProtocol.h"

#include <gtest/gtest.h>

#include "GameLibs/UserData/Rules/PartySkills.h"
#include "tests/Classes/Adventure/DepartingGame.h"

TEST(EntryProtocolTest, TheRequestNamesAllyQuestAndSkillsOnlyWhereTheyApply)
{
    UserAdventureData run;
    run.selectDungeonId = 12;
    run.guestData.ownId = 77;
    run.guestData.leader.monsterId = 105;
    run.monstersQuestTribe = 261;  // left from an earlier quest
    EXPECT_EQ(entryFields(run, {}),
              "&param=12&guest_monster_id=105&monsters_quest_flg=0&tribe_id=0"
              "&skill_exp_up=1&skill_drop_up=1&skill_gold_up=1");

    run.guestData.friendFlag = run.monstersQuestFlag = true;
    EXPECT_EQ(
        entryFields(run, {{0, 2, 3, 4, 5, 6, 0.5f}, {1.05f * 1.05f * 1.05f * 1.05f, 1.1f, 2}}),
        "&param=12&union_own_id=77&guest_monster_id=105&monsters_quest_flg=1&tribe_id=261"
        "&skill_permil=0&skill_exp=2&skill_gold=3&skill_drop=4&skill_atk=5&skill_strength=6"
        "&skill_gauge=0.5&skill_exp_up=1.21551&skill_drop_up=1.1&skill_gold_up=2");
}

TEST(EntryProtocolTest, SkillsOfMembersAndGuestAddUpOrMultiply)
{
    DepartingGame game;
    constexpr int kGaugeSkill = 26;  // 5 towards the gauge's bonus
    constexpr int kDropSkill = 32;   // drops x 1.1
    for (const auto& [monster, skill] :
         {std::pair{1, kGaugeSkill}, {2, kGaugeSkill}, {3, kDropSkill}}) {
        game.record.set("monsters", {standin::kKey, monster}, standin::ownMonster::kSkill, skill);
    }
    game.start();
    const EntrySkills skills =
        findEntrySkills(PartySkills(game.user(), {1, 2, 3, 0}, {.monsterId = 101, .skillId = 32}));
    EXPECT_EQ(skills.stageBonus, (std::array<float, 7>{0, 0, 0, 0, 0, 0, 10}));
    EXPECT_EQ(skills.factors, (std::array<float, 3>{1, 1.1f * 1.1f, 1}));
}

TEST(EntryProtocolTest, TheReplyFixesTheRun)
{
    DepartingGame game;
    game.start();
    UserData& user = game.user();
    UserAdventureData& run = game.run();
    const std::string stages = "1_2_40:20_105:3@106:0@107:1_1:2:0:500@2:3:41:1,2_0_2_9:1_0";

    game.setDungeon(game.kCorridor);
    readEntry(Reply("1,7:3,1,4,2," + stages + ",261@3@9"), user);
    EXPECT_EQ(run.entryCode, "7:3,1," + stages);
    EXPECT_EQ(std::tuple(run.partyExp, run.subPartyExp, run.bossIsHero, run.stageBonus),
              std::tuple(7, 3, 1, StageBonus::Attack));
    ASSERT_EQ(run.stageResults.size(), 2u);
    const StageResultData first = run.stageResults[0];
    EXPECT_EQ(std::tuple(first.id, first.rare, first.exp), std::tuple(1u, true, 40));
    EXPECT_EQ(first.enemies, (std::vector<unsigned>{105, 105, 105, 107}));
    ASSERT_EQ(first.treasures.size(), 2u);
    const GetTreasureData box = first.treasures[1];
    EXPECT_EQ(std::tuple(box.boxKind, box.kind, box.contentId, box.amount),
              std::tuple(2, 3, 41, 1));
    EXPECT_TRUE(run.stageResults[1].treasures.empty());
    EXPECT_FALSE(user.adventure.adventureLimits.contains(run.selectAreaId));
    EXPECT_NE(user.monstersQuest.stages(261).at(3).entries, 9u);

    game.setDungeon(10031);  // three entries a day
    readEntry(Reply("1,7,0,0,2,1_0_2_9:2000000000@8:-1_0,0@0@0"), user);
    EXPECT_EQ(user.adventure.adventureLimits.at(1003), 2);
    EXPECT_EQ(run.subPartyExp, 0);
    ASSERT_EQ(run.stageResults.size(), 1u);
    EXPECT_LE(run.stageResults[0].enemies.size(), 100u);

    run.monstersQuestFlag = true;
    readEntry(Reply("1,7,0,0,0,1_0_2_9:1_0,261@3@9"), user);
    EXPECT_EQ(user.monstersQuest.stages(261).at(3).entries, 9u);
}

TEST(EntryProtocolTest, AReplyThatEndsWithAStageLacksSome)
{
    const std::string first = "1,40,0,0,0,1_0_20_101:2_0";
    for (const char* const end : {"", ",", ",0", ",0@0@0", ",261@1@2"}) {
        EXPECT_EQ(isWholeEntry(Reply(first + end)), *end != '\0') << end;
        EXPECT_EQ(isWholeEntry(Reply(first + ",2_0_20_109:1_0" + end)), *end != '\0') << end;
    }
    EXPECT_FALSE(isWholeEntry(Reply("1,40,0,0,0,")));
}
