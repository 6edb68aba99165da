#include "standin/server/Rows.h"
#include "tests/standin/SmallWorld.h"

using standin::cut;
using standin::number;
using standin::Row;

namespace {

// A ranking event with a dungeon of two stages. Each stage brings 100 experience and 200 gold, and
// each enemy may carry a box with an item.
class BoostsTest : public SmallWorld
{
protected:
    BoostsTest()
    {
        std::filesystem::create_directories(folder / "data");
        std::filesystem::copy_file(standin::Server::Options().data / "define.txt",
                                   folder / "data/define.txt");
        write("data/master/00-areas.txt", "1001\t2\tfair\t\t0\t5\t12\n");
        write("data/master/02-monsters.txt",
              "900\tfoe\t0\t0\t0\t3\t0\t0\t0\t\t0\t0\t0\t0\t0\t0\t1\t1:3:77:1\n");
        write("data/master/04-dungeons.txt",
              "5\t1001\t0\t0\tpond\t\t0\t0\t2\t0\t0\t0\t0\t0\t0\t0\t0\t0\t0\t0\t0\t9\n");
        write("data/stages.txt", "5\t900\t900\t1\t100\t200\n");
        write("data/events/current.txt",
              "1001\t{now-1d}\t{now+1d}\t0\t{EVENT_FLG_RANKING}\t101:2_102:30_103:400\n");
        // Experience 1.5 times and gold 1.2 times for a week; experience doubled for ever.
        const std::string unused = "\t0\t0\t0\t0\t0\t0\t0\t0\t0\t0\t0\t0\t0\t0\t0\t0\t0\t0\t0\t";
        write("data/packs.txt", "1\t\t\t\t\t\t\t0\t1500\t1200" + unused +
                                    "{APPPACK_TYPE_REGIST}\t7\n" + "2\t\t\t\t\t\t\t0\t2000\t0" +
                                    unused + "1\t0\n");
        write("data/players/new.txt",
              "[user_chara]\n12\t3\n18\t0\n[monsters]\n0\t1\t101\n0\t2\t103\n"
              "[parties]\n1\t1\t2\n5\t2\t0\n");
        start();
        ask("/user_data/select.php");
    }

    // Starts campaigns, in the order of their table: a value for each, in percent.
    void setCampaigns(const std::vector<int>& values)
    {
        standin::Table rows;
        for (const int value : values) {
            rows.push_back(
                {"-", "1", "{now-1d}", "{now+1d}", "7:900.1001:" + std::to_string(value)});
        }
        server->setTable("settings/0", rows, kNow);
    }
    Row enter(const std::string& fields)
    {
        return cut(
            *server->ask("/user_adventure_result/entry.php", "own_id=7&param=5" + fields, kNow),
            ',');
    }
    // The amount in a box of the first stage: box 0 holds gold, box 1 points.
    static long amountIn(const Row& reply, std::size_t box)
    {
        return number(standin::cutRows(cut(reply.at(5), '_').at(4), '@', ':').at(box), 3);
    }

    static constexpr std::time_t kNow = 1438430400;  // the fixture's date
};

}  // namespace

TEST_F(BoostsTest, CampaignsPacksAndSkillsMultiplyExperienceAndGold)
{
    const struct
    {
        std::vector<int> campaigns;
        standin::Table packs;
        std::string skills;
        long experience;  // of the run
        long gold;        // of a stage
    } cases[] = {
        {{}, {}, "", 200, 200},
        {{0, 0, 0, 100, 50}, {}, "", 400, 300},
        {{0, 0, 0, -50, -50}, {}, "", 200, 200},
        {{}, {{"1", "{now-6d}"}}, "", 300, 240},
        {{}, {{"1", "{now-8d}"}}, "", 200, 200},
        {{}, {{"2", "{now-9d}"}, {"1", "{now}"}}, "", 600, 240},
        {{}, {}, "&skill_exp_up=1.05&skill_gold_up=1.1", 210, 220},
        {{0, 0, 0, 100, 50}, {{"1", "{now}"}}, "&skill_exp_up=1.1&skill_gold_up=2", 660, 720},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(&one - cases);
        setCampaigns(one.campaigns);
        server->setTable("player/packs", one.packs, kNow);
        const Row reply = enter(one.skills + kNoStageBonus);
        EXPECT_EQ(number(reply, 1), one.experience);
        EXPECT_EQ(amountIn(reply, 0), one.gold);
    }
}

TEST_F(BoostsTest, SkillsFavourAStageBonusAndTheServerAppliesItsOwn)
{
    const Row experience = enter(kSureStageBonus + "&skill_exp=1000000");
    EXPECT_EQ(experience.at(3), "1");
    EXPECT_EQ(number(experience, 1), 300);
    EXPECT_EQ(amountIn(experience, 0), 200);

    const Row gold = enter(kSureStageBonus + "&skill_gold=1000000");
    EXPECT_EQ(gold.at(3), "2");
    EXPECT_EQ(number(gold, 1), 200);
    EXPECT_EQ(amountIn(gold, 0), 300);

    EXPECT_EQ(enter(kSureStageBonus + "&skill_gauge=1000000").at(3), "6");
}

// The chances are 40, 20 and 3 in 100.
TEST_F(BoostsTest, LargeEnoughBoostsMakeTreasureHeroAndRareEnemyCertain)
{
    setCampaigns({0, 25, 400, 0, 0, 3300});
    for (int run = 0; run < 20; ++run) {
        const Row reply = enter(kNoStageBonus + "&skill_drop_up=2");
        EXPECT_EQ(reply.at(2), "1");
        EXPECT_TRUE(reply.at(5).starts_with("1_1_")) << reply[5];
        EXPECT_TRUE(reply.at(6).ends_with("@1:3:77:1")) << reply[6];
    }
}

// The monster 103 stands in the second row and in another party.
TEST_F(BoostsTest, TheEventsMonstersInTheFirstRowAndAsGuestAddPoints)
{
    EXPECT_EQ(amountIn(enter("&guest_monster_id=102"), 1), 10 + 2 + 30);
}
