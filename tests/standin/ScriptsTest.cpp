#include "tests/standin/SmallWorld.h"

using standin::Row;

namespace {

// A player with three monsters, two weapons and a thousand gold.
class ScriptsTest : public SmallWorld
{
protected:
    ScriptsTest()
    {
        const auto data = standin::Server::Options().data;
        std::filesystem::create_directories(folder / "data");
        std::filesystem::copy_file(data / "define.txt", folder / "data/define.txt");
        write("data/master/02-monsters.txt",
              "101\tbone\t101\t0\t0\t2\t1\t7\t1\t\t0\t0\t0\t0\t20\n"
              "102\tguard\t101\t0\t0\t2\t1\t7\t2\t\t0\t0\t0\t0\t30\n"
              "201\tpumpkin\t201\t0\t0\t2\t3\t8\t1\t\t0\t0\t0\t0\t20\n");
        write("data/master/06-items.txt",
              "1\t0\t0\t1\t0\tore\n10\t0\t0\t2\t0\tsword\n11\t0\t0\t3\t0\tshield\n");
        write("data/players/new.txt",
              "[user_data]\n2\t5\tpaid\n3\t1000\tgold\n8\t0\n9\t0\n10\t4\tdays\n11\t0\n"
              "16\t9\tstamp\n17\t{now}\n21\t0\n22\t4\n23\t2\tstones\n5\t7\n27\t0\n29\t0\n"
              "31\t0\tsouls\n"
              "[user_chara]"
              "\n5\t0\texperience\n6\t5\tlevel\n7\t1\tplaces\n11\t1\tunion\n12\t3\tpoints\n13\t20\n"
              "14\t{now}\n18\t0\tparty\n"
              "[monsters]\n0\t1\t101\t20\t0\t8\t7\t1\t0\t0\t0\t0\n"
              "0\t2\t101\t1\t0\t0\t7\t0\t0\t0\t0\t0\n0\t3\t201\t7\t5\t3\t8\t0\t0\t0\t0\t0\n"
              "[weapons]\n0\t1\t10\t2\t0\t3\t0\t0\t0\t0\n0\t2\t11\t3\t0\t0\t3\t0\t0\t0\n"
              "[items]\n0\t1\t998\n[parties]\n1\t1\t0\n2\t2\t0\n3\t3\t0\n4\t-1\t-1\n");
    }
};

}  // namespace

TEST_F(ScriptsTest, MonstersChangeAsInTheGame)
{
    write("data/master/13-evolutions.txt",
          "1\t101\t102\t1:5\t0:0\t0:0\t0:0\t0:0\t100\t0\t0\t0\n"
          "2\t201\t102\t0:0\t0:0\t0:0\t0:0\t0:0\t0\t1\t{now-2d}\t{now-1d}\n");
    const char* const monsters = "/user_monster/select.php";
    talk({
        {"/user_monster/update.php", "&param0=2,6:1,7:2", "1"},  // takes the sword from 1
        {"/user_monster/favorite.php", "&unique_id=3&favorite=1", "1,1,3@1"},
        {"/user_weapon/update.php", "&param0=1", "11,a value is missing"},
        {"/user_monster/evol.php", "&base_id=3&evol_id=2", "1,expired"},
        {"/user_monster/evol.php", "&base_id=3&evol_id=1", "11,not for this monster"},
        {"/user_monster/evol.php", "&base_id=2&evol_id=1", "1"},
        {monsters, "",
         "1,3,0,0@1@101@20@0@8@7@0@0@0@0@0,0@2@102@1@0@0@7@1@2@0@0@0,0@3@201@7@5@3@8@0@0@0@0@1"},
        {"/user_item/select.php", "", "1,1,0,0@1@993"},
        {"/user_data/select.php", "&column_no=3", "1,1,900"},

        // Eight and one fused with three reach the limit of ten: the next shape. It costs the
        // fusions that there are then.
        {"/user_monster/compose.php", "&base_id=1&compose_ids=3&ultra=1",
         "11,not enough of GAME_MONEY 0"},
        {"/user_data/update.php", "&column_no=3&param=5000", "1"},
        {"/user_monster/compose.php", "&base_id=1&compose_ids=3&ultra=1", "1"},
        {monsters, "", "1,2,0,0@1@102@20@0@0@7@0@0@0@0@0,0@2@102@1@0@0@7@1@2@0@0@0"},
        {"/user_data/select.php", "&column_no=3", "1,1,3800"},

        // 2 * 2 * 100 * (20 / 5 + 1) for a rare one at level 20
        {"/user_monster/sell.php", "&ids=1", "1"},
        {"/user_data/select.php", "&column_no=3,31", "1,1,5800@3"},
        {"/user_monster/sell.php", "&ids=1", "11,no 1 in monsters"},
        {"/user_party/select.php", "",
         "1,4,0,0,0@1@0,0@2@2,0@3@0,0@4@-1,4,0@1@0,0@2@0,0@3@0,0@4@-1"},
        {"/user_monster_get_log/select.php", "", "1,1,0,102"},
    });
}

TEST_F(ScriptsTest, TheGameAddsAndDeletesMonstersAndWeapons)
{
    talk({
        {"/user_monster/insert.php", "&param0=201,4,5,6,7&param1=102,1,0,0,0", "1"},
        {"/user_monster/delete.php", "&ids=1,3", "1"},
        {"/user_monster/select.php", "",
         "1,3,0,0@2@101@1@0@0@7@0@0@0@0@0,0@4@201@4@5@6@7@0@0@0@0@0,0@5@102@1@0@0@0@0@0@0@0@0"},
        {"/user_weapon/insert.php", "&param0=10,2,30,40,5,6", "1"},
        {"/user_weapon/delete.php", "&ids=1", "1"},
        {"/user_weapon/select.php", "", "1,2,0,0@2@11@3@0@0@3@0@0@0,0@3@10@2@0@30@40@0@5@6"},
    });
}

TEST_F(ScriptsTest, GiftsBecomeThePlayers)
{
    write("data/players/new.txt",
          "[user_data]\n2\t5\n3\t10\n23\t0\n[items]\n0\t1\t998\n[monsters]\n[titles]\n[mails]\n"
          "0\t9\tore\t\t{USER_MAIL_DISTRIBUTION_TYPE_ITEM}\t1\t{now}\t2\n"
          "0\t8\tgold\t\t{USER_MAIL_DISTRIBUTION_TYPE_GAME_MONEY}\t500\t{now}\t0\n"
          "0\t7\tbone\t\t{USER_MAIL_DISTRIBUTION_TYPE_MONSTER}\t101\t{now}\t1\n"
          "0\t6\tname\t\t{USER_MAIL_DISTRIBUTION_TYPE_TITLE}\t4\t{now}\t1\n");
    talk({
        {"/user_mail/open.php", "&id=6", "1"},
        {"/user_mail/open.php", "&id=6", "10,not here"},
        {"/user_title/select.php", "", "1,1,0,0@4"},
        // There is no room for two more of the ore.
        {"/user_mail/open.php", "&all=1", "1"},
        {"/user_mail/select.php", "", "1,1,0,0@9@ore@@8@1@2015-08-01 12:00:00@2"},
        {"/user_data/select.php", "&column_no=3", "1,1,510"},
        {"/user_monster/select.php", "", "1,1,0,0@1@101@1@0@0@7@0@0@0@0@0"},
    });
}

TEST_F(ScriptsTest, TheWorkshopTakesMaterialsAndTime)
{
    write("data/master/01-recipes.txt", "10\t2\t1\t1\t0\t1:8_11:1\t60\t10\t1\n");
    write("data/players/new.txt",
          "[user_chara]\n7\t1\n[items]\n0\t1\t10\n[weapons]\n0\t2\t11\t3\t0\t0\t3\t0\t0\t0\n"
          "[workshop]\n0\t1\t0\t0\t0\t0\t0\t0\n0\t2\t0\t0\t0\t0\t0\t0\n");
    talk({
        // Refused, it leaves the ore where it is.
        {"/user_make/consume_material.php", "&blend_id=10&del_weapon_id=9", "11,no 9 in weapons"},
        {"/user_make/sell_item_delete.php", "&type=8&target_id=1&num=-5",
         "11,not enough of ITEM 1"},
        {"/user_make/consume_material.php", "&blend_id=10&del_weapon_id=2,", "1,1,1"},
        {"/user_make/consume_material.php", "&blend_id=10&del_weapon_id=2",
         "11,not enough of ITEM 1"},
        {"/user_make/update.php", "&param=1,10,1438430460,0,3,1", "1"},
        {"/user_make/select.php", "", "1,2,0,0@1@10@1438430460@0@0@3@1,0@2@-1@0@0@0@0@0"},
        {"/user_make/get_slot.php", "&slot_id=1", "11,not done yet"},
    });
    date = "Sat, 01 Aug 2015 12:01:01 GMT";
    talk({
        {"/user_make/get_slot.php", "&slot_id=1", "1,0,0@0@0@3"},
        {"/user_weapon/select.php", "", "1,1,0,0@1@10@2@0@0@0@0@0@3"},
        {"/user_make/select.php", "", "1,2,0,0@1@0@0@0@0@0@0,0@2@-1@0@0@0@0@0"},
    });
}

TEST_F(ScriptsTest, PlayersBecomeAllies)
{
    write("data/levels/06-players.txt", "1\t0\t0\n");
    write("data/levels/07-union.txt", "1\t1\t-8\n");  // two allies at most
    write("data/others.txt",
          "20\tMia\t{now-2h}\t5\t3\t1:2:3:4:5\t101:9:0:2:7:0\t10:1:0:4\t0\t1\t8:1:1\n"
          "21\tBo\t{now-9d}\t9\t0\t1:1:1:1:1\t102:1:0:0:7:201\t0\t0\t0\t0\n"
          "22\tCy\t{now}\t99\t0\t1:1:1:1:1\t102:1:0:0:7:0\t0\t0\t0\t0\n");
    write("data/players/new.txt", "[user_chara]\n6\t5\n11\t1\n[applicants]\n20\n");
    const char* const mia = "101@9@0@2@7@201@0@0@10@1@2@0@0@0@4@0@0@0@0@0@0@0@1";
    const std::string applicant = std::string("1,1,0,0,0,20@Mia@0@5@3@1@2@4@3@5@") + mia;
    const std::string ally = std::string("1,1,0,1,20@Mia@0@5@3@1@2@4@3@5@2015-07-31 12:00:00@") +
                             "2015-08-01 10:00:00@1@" + mia + "@0";
    talk({
        {"/user_friend/select_apply_count.php", "&apply=1", "1,1"},
        {"/user_friend/select_apply_all.php", "&apply=1&page=1", applicant},
        {"/user_friend/select_others_all.php", "&lv_min=1&lv_max=15&get_login_date=1",
         "1,1,0,21@Bo@210@9@0@2015-07-23 "
         "12:00:00@102@1@0@0@7@0@0@201@0@0@0@0@0@0@0@0@0@0@0@0@0@0@0"},
        {"/user_friend/apply_yes.php", "&apply_own_id=20", "1"},
        {"/user_friend/select_all.php", "&limit=15&guest_date_flg=1", ally},
        {"/user_friend/insert.php", "&friend_own_id=21", "1,0"},
        {"/user_friend/insert.php", "&friend_own_id=21", "54,asked before"},
        {"/user_friend/insert.php", "&friend_own_id=22", "50,no room"},
        {"/user_monster/select.php", "&where_own_id=21&id=210",
         "1,1,0,0@210@102@1@0@0@7@0@0@0@201@0,0"},
        {"/user_weapon/select.php", "&where_own_id=20&ids=201,0", "1,1,0,0@201@10@2@1@0@0@0@0@4"},
    });
    date = "Sat, 01 Aug 2015 13:00:01 GMT";  // Bo has read it
    EXPECT_EQ(ask("/user_friend/select_all.php").substr(0, 7), "1,2,0,2");
    EXPECT_EQ(ask("/user_friend/select_all.php", "&limit=1").substr(0, 7), "1,1,0,2");
}

TEST_F(ScriptsTest, TimeBringsPointsAndStamps)
{
    write("data/settings/06-stamps.txt",
          "card\n10\t{USER_MAIL_DISTRIBUTION_TYPE_REAL_MONEY}\t3\t0\n");
    const char* const points = "&column_no=12,14";
    const char* const days = "&column_no=10,16,21";
    talk({{"/user_chara/select.php", points, "1,1,3@2015-08-01 12:00:00"},
          {"/user_data/select.php", days, "1,1,4@9@0"}});
    date = "Sat, 01 Aug 2015 12:07:00 GMT";
    talk({{"/user_chara/select.php", points, "1,1,5@2015-08-01 12:06:00"}});
    date = "Sun, 02 Aug 2015 05:00:00 GMT";
    talk({{"/user_data/select.php", days, "1,1,5@10@5"},
          {"/user_chara/select.php", points, "1,1,20@2015-08-02 05:00:00"},
          {"/user_mail/select.php", "",
           "1,1,0,0@1@ログインスタンプ@スタンプのごほうびを、どうぞ。#n#n魔王石 3個@2@3@2015-08-02 "
           "05:00:00@3"}});
    date = "Tue, 04 Aug 2015 05:00:00 GMT";
    talk({{"/user_data/select.php", days, "1,1,1@1@1"}});
}

TEST_F(ScriptsTest, LogInPrizesOfEveryKindArriveAsWhatTheyAre)
{
    write("data/settings/06-stamps.txt", "card\n10\t{USER_MAIL_DISTRIBUTION_TYPE_WEAPON}\t11\t0\n");
    write("data/settings/10-log-in-days.txt",
          "days\t0\t0\t8\t14\n-\t{USER_MAIL_DISTRIBUTION_TYPE_TITLE}\t4\tname\t5\n");
    const std::string gift = "\t1\t3\t{USER_MAIL_DISTRIBUTION_TYPE_MONSTER}\t";  // on the third day
    write("data/settings/20-log-in-totals.txt",
          "-\trunning\t{now-1d}\t{now+1d}" + gift + "102\n" + "-\tover\t{now-9d}\t{now-1d}" + gift +
              "201\n-\tnew\t{now}\t{now+1d}\t1\t1\t{USER_MAIL_DISTRIBUTION_TYPE_TITLE}\t5\n");
    ask("/user_data/select.php");
    server->setTable("player/log_ins", {{"0", "1", "2"}, {"0", "2", "2"}}, 0);
    date = "Sun, 02 Aug 2015 05:00:00 GMT";
    talk({
        {"/user_data/select.php", "&column_no=10", "1,1,5"},
        {"/user_mail/open.php", "&all=1", "1"},
        {"/user_title/select.php", "", "1,2,0,0@5,0@4"},
        {"/user_weapon_get_log/select.php", "", "1,1,0,11"},
        {"/user_monster_get_log/select.php", "", "1,1,0,102"},
        {"/user_data/select.php", "&column_no=3,23", "1,1,1000@2"},
    });
}

TEST_F(ScriptsTest, TheGuestListsLimitLeavesOutTheAlliesWhoRest)
{
    write("data/others.txt",
          "20\tMia\t{now}\t5\t0\t1:1:1:1:1\t101:1:0:0:7:0\t0\t0\t0\t0\n"
          "21\tBo\t{now}\t5\t0\t1:1:1:1:1\t101:1:0:0:7:0\t0\t0\t0\t0\n");
    write("data/players/new.txt", "[allies]\n20\t{now-1h}\t0\n21\t{now-2d}\t0\n");
    const char* const allies = "/user_friend/select_all.php";
    EXPECT_EQ(ask(allies, "&limit=1&guest_date_flg=0").substr(0, 14), "1,1,0,2,20@Mia");
    EXPECT_EQ(ask(allies, "&limit=1&guest_date_flg=1").substr(0, 13), "1,1,0,2,21@Bo");
}

TEST_F(ScriptsTest, ATemplateCanBeLikeAnother)
{
    write("data/players/first.txt", "[user_data]\n3\t10\n5\t0\n[titles]\n0\t1\n[items]\n0\t1\t2\n");
    write("data/players/new.txt", "like\tfirst\nset\tuser_data\t5\t3\n[titles]\n0\t2\n");
    talk({{"/user_data/select.php", "&column_no=3,5", "1,1,10@3"},
          {"/user_title/select.php", "", "1,1,0,0@2"},
          {"/user_item/select.php", "", "1,1,0,0@1@2"}});
}

TEST_F(ScriptsTest, ARunBringsWhatItsCodeSays)
{
    write("data/master/00-areas.txt", "1\t1\tcave\n");
    write("data/master/04-dungeons.txt",
          "5\t1\t0\t0\tpond\t\t0\t4\t2\t0\t0\t0\t0\t0\t0\t0\t0\t0\t0\t6\t0\t0\t0\t0\t0\t0\n");
    write("data/master/07-monster-levels.txt", "1\t10:20:1000\n");
    write("data/levels/01-experience.txt", "5\t0\t60\n6\t0\t1000\n");
    write("data/levels/06-players.txt", "6\t2\t0\n");
    write("data/stages.txt", "5\t101\t102\t2\t50\t30\n");
    const char* const entry = "/user_adventure_result/entry.php";
    const char* const clear = "/user_adventure_result/clear.php";
    const char* const reward = "/user_data/add_guest_reward_game_money.php";
    const char* const record = "&column_no=5,6,12,13";
    talk({{entry, "&param=5&monsters_quest_flg=0", "43,tired"}});
    date = "Sat, 01 Aug 2015 12:03:00 GMT";  // rested

    const auto enter = [&] {
        return standin::cut(ask(entry, "&param=5&union_own_id=8" + kNoStageBonus), ',');
    };
    const auto codeOf = [](const Row& reply) {
        return "&code=" + reply.at(1) + "," + reply.at(2) + "," + reply.at(5) + "," + reply.at(6);
    };
    const Row reply = enter();
    ASSERT_EQ(reply.size(), 8u);
    EXPECT_EQ(reply[1], "100");  // experience, for two stages of fifty
    EXPECT_EQ(reply[6].substr(0, 8), "2_0_50_1");
    EXPECT_EQ(reply[7], "0@0@0");
    const std::string code = codeOf(reply);
    talk({
        {"/user_adventure_result/use_actpt.php", "", "1,4,2015-08-01 12:03:00"},
        {"/user_adventure_result/use_actpt.php", "", "1,4,2015-08-01 12:03:00"},  // paid once
        {"/user_chara/select.php", record, "1,1,0@5@0@20"},
        {clear, "&code=100,0", "11,another run"},
        {clear, code, "1,0,0,1"},
        {clear, code, "41,counted before"},
        // The guest gets at most half of the 60 gold.
        {reward, "&add_guest_reward_game_money=31&where_own_id=8", "11,not this run's reward"},
        {reward, "&add_guest_reward_game_money=30&where_own_id=9", "11,not this run's reward"},
        {reward, "&add_guest_reward_game_money=30&where_own_id=8", "1"},
        // A level on: 60 of the 100 are used up, and the action points are full again.
        {"/user_chara/select.php", record, "1,1,40@6@22@22"},
        {"/user_data/select.php", "&column_no=3,23", "1,1,1060@3"},
        {"/user_adventure/select.php", "", "1,2,0,0@5@3,0@6@1"},
        // The one at level 20 can't learn more; the other goes through two levels.
        {"/user_monster/select.php", "",
         "1,3,0,0@1@101@20@0@8@7@1@0@0@0@0,0@2@101@3@70@0@7@0@0@0@0@0,0@3@201@7@105@3@8@0@0@0@0@0"},
    });

    talk({
        {"/user_chara/update.php", "&column_no=6&param=200", "1"},
        {clear, codeOf(enter()), "1,0,0,0"},
        {"/user_chara/select.php", record, "1,1,0@200@22@22"},
    });
}

TEST_F(ScriptsTest, AnEntryIsRecordedForTheGuestAndTheEventsDungeon)
{
    write("data/master/00-areas.txt", "1001\t2\tfair\n");
    write("data/events/current.txt", "1001\t{now-1d}\t{now+1d}\n");
    write("data/master/04-dungeons.txt", "5\t1001\t0\t0\tpond\t\t0\t1\t1\n");
    write("data/stages.txt", "5\t101\t102\t2\t50\t30\n");
    start();
    server->setTable("player/allies", {{"8", "2015-07-01 00:00:00", "0"}}, 0);
    server->setTable("player/user_data", {}, 0);
    server->setTable("player/user_chara", {{"12", "3"}, {"18", "0"}}, 0);
    ask("/user_adventure_result/entry.php", "&param=5&union_own_id=8");
    EXPECT_EQ(server->table("player/allies", 0).at(0).at(1), "2015-08-01 12:00:00");
    EXPECT_EQ(ask("/user_event_adventure/select.php"), "1,1,0,0@5@2");

    write("data/events/current.txt",
          "1001\t{now-1d}\t{now+1d}\t1_{today 09:00}_{today 10:00}_{today 19:00}_{today 20:00}\n");
    EXPECT_EQ(ask("/user_adventure_result/entry.php", "&param=5"), "40,over");
    date = "Sat, 01 Aug 2015 19:30:00 GMT";
    EXPECT_TRUE(ask("/user_adventure_result/entry.php", "&param=5").starts_with("1,"));
}

TEST_F(ScriptsTest, WhatIsOverHidesNothingFromTheSameTable)
{
    const std::string then = "\t{now-9d}\t{now-8d}", now = "\t{now-1d}\t{now+1d}";
    write("data/master/00-areas.txt", "1001\t2\tfair\n");
    write("data/master/04-dungeons.txt", "5\t1001\t0\t0\tpond\t\t0\t1\t1\n");
    write("data/stages.txt", "5\t101\t102\t2\t50\t30\n");
    write("data/events/current.txt", "1001" + then + "\n1001" + now + "\n");
    EXPECT_TRUE(ask("/user_adventure_result/entry.php", "&param=5").starts_with("1,"));

    write("data/summon-points.txt", "1" + then + then + "\n2" + now + now + "\n");
    EXPECT_TRUE(ask("/gacha/get_tradedata.php").starts_with("1,2,"));

    // Eleven of today's guests, for nothing.
    write("data/summons.txt", "5_6\t1\t101:1\n");
    write("data/settings/04-ten-pulls.txt", "-" + then + then + "\t0\t0" + then + "\t6_1\n-" + now +
                                                now + "\t0\t0" + now + "\t6_1\n");
    write("data/settings/08-discounts.txt", "-" + now + "\t0\t6_1\n");
    EXPECT_TRUE(ask("/gacha/gacha.php", "&gacha_id=6&collabo_index=1").starts_with("1,,11,"));
}

TEST_F(ScriptsTest, TheBonusOfASaleThatWasBrokenOffWaits)
{
    write("data/stone-prices.txt", "1\t1\n2\t5\n");
    write("data/settings/09-stone-bonus.txt", "all\t0\t{now-1d}\t{now+1d}\n1\t\t0\n2\t\t1\t3\n");
    write("data/players/new.txt",
          "[user_data]\n2\t0\n23\t0\n[mails]\n[stone_bonus]\n0\t0\t0\t0\t0\t0\t0\t0\n0\n0\n0\n");
    const char* const settle = "/settlement/google_play/settlement.php";
    const char* const select = "/user_stone_buy_bonus/select.php";
    const char* const collect = "/user_stone_buy_bonus/update.php";
    talk({
        {settle, "&product=2&order=1", "1"},
        {select, "", "1,0@0@0@0@0@0@0@0,0,0,2"},
        {collect, "&now_buy_id=0", "1,1,1,0@0@0@1@0@0@0@0,0,0,0"},
        {select, "", "1,0@0@0@1@0@0@0@0,0,0,0"},
        {collect, "&now_buy_id=0", "1,0,0,0@0@0@1@0@0@0@0,0,0,0"},
        // This product has no bonus, nor does the second purchase of the other.
        {settle, "&product=1&order=2", "1"},
        {settle, "&product=2&order=3", "1"},
        {select, "", "1,0@0@0@1@0@0@0@0,0,0,0"},
    });
    EXPECT_EQ(server->table("player/mails", 0).size(), 1u);
}

TEST_F(ScriptsTest, EachOrderKeepsItsBonusUntilTheGameAsks)
{
    write("data/stone-prices.txt", "1\t1\n2\t5\n");
    write("data/settings/09-stone-bonus.txt", "all\t0\t{now-1d}\t{now+1d}\n1\t\t1\t2\n2\t\t1\t3\n");
    write("data/players/new.txt",
          "[user_data]\n2\t0\n23\t0\n[mails]\n[stone_bonus]\n0\t0\t0\t0\t0\t0\t0\t0\n0\n0\n0\n");
    talk({{"/settlement/google_play/settlement.php", "&product=1&order=1", "1"},
          {"/settlement/google_play/settlement.php", "&product=2&order=2", "1"},
          {"/user_stone_buy_bonus/update.php", "&now_buy_id=2", "1,1,1,0@0@1@1@0@0@0@0,0,0,0"}});
    EXPECT_EQ(server->table("player/mails", 0).size(), 2u);
}

TEST_F(ScriptsTest, ARepeatedOrderIsBookedOnceAlsoDuringMaintenance)
{
    write("data/stone-prices.txt", "1\t1\n2\t5\n");
    write("data/players/new.txt", "[user_data]\n2\t0\n");
    const char* const settle = "/settlement/google_play/settlement.php";
    talk({{settle, "&product=2&order=1", "1"}, {settle, "&product=2&order=2", "1"}});
    write("data/maintenance.txt", "until 2 pm\n");
    talk({{settle, "&product=2&order=1", "1"},
          {settle, "&product=2", "11,an order needs a number"}});
    EXPECT_EQ(server->table("player/user_data", 0)[0][1], "10");
}

TEST_F(ScriptsTest, ARepeatedInvitationIsThankedOnce)
{
    talk({{"/user_invite/insert.php", "&invite_own_id=20", "1"},
          {"/user_invite/insert.php", "&invite_own_id=20", "1"},
          {"/user_invite/check.php", "", "1,1"}});
    EXPECT_EQ(ask("/user_mail/select.php").substr(0, 4), "1,1,");
}

TEST_F(ScriptsTest, TheTutorialPaysEachGiftOnce)
{
    write("data/players/new.txt",
          "[user_data]\n3\t1000\n5\t0\n6\t0\n23\t5\n26\t100000000\n28\t0\n");
    const char* const record = "/user_data/select.php";
    const char* const columns = "&column_no=3,5,6,23";  // gold, step, lessons, stones
    const char* const step = "/tutorial/tutorial_main.php";
    talk({
        {step, "&param=2&all=0", "1"},
        {step, "&param=2&all=0", "1"},
        {step, "&param=1&all=0", "1"},
        {step, "&param=8&all=0", "11,no such number"},
        {"/tutorial/tutorial_sub.php", "&param=4", "1"},
        {record, columns, "1,1,4000@2@1000@5"},
        // Skipping pays the rest.
        {step, "&param=7&all=1", "1"},
        {step, "&param=7&all=1", "1"},
        {"/tutorial/tutorial_sub.php", "&param=3", "1"},
        {record, columns, "1,1,4000@7@1111@14"},
        {"/user_item/select.php", "", "1,2,0,0@200101@2,0@200102@1"},
        {"/tutorial/biginner.php", "&param=2", "1"},
        {record, "&column_no=28", "1,1,100"},
    });

    for (const char* const mission : {"1", "2", "2", "3", "4", "5", "5", "6", "7", "8", "8"}) {
        EXPECT_EQ(ask("/tutorial/tutorial_mission.php", std::string("&param=") + mission), "1");
    }
    EXPECT_EQ(ask(record, "&column_no=3,23,26"), "1,1,14000@15@111111111");
    const std::string mails = ask("/user_mail/select.php");
    EXPECT_TRUE(mails.starts_with("1,1,") && mails.find("@2131@") != mails.npos) << mails;
}
