#include <zip.h>

#include <thread>

#include "tests/standin/SmallWorld.h"

using namespace std::chrono_literals;

namespace {

// With players who have little more than a name.
class ServerTest : public SmallWorld
{
protected:
    ServerTest()
    {
        write("data/define.txt",
              "SERVER_RETURN_CODE_SUCCESS\t1\nSERVER_RETURN_CODE_PARAM_ERROR\t11\n"
              "SERVER_RETURN_CODE_MAINTENANCE\t3\nSERVER_RETURN_CODE_PASS_ERROR\t20\nSTONE\t2\n");
        write("data/players/new.txt",
              "[user_chara]\n2\t\tname\n6\t85\tlevel\n18\t0\n[packs]\n1\t{now-1d}\n");
    }
};

}  // namespace

TEST_F(ServerTest, RepliesFromTables)
{
    write("data/notices.txt", "# id\ttitle\n1\tようこそ\n\n2\tSTONE is {STONE}\n");
    write("data/settings/04-summons.txt", "a\t{today-1d}\nb\t{not_banner}\n-\n");
    write("data/settings/21-time.txt", "c\t{now+1d+90m as %Y:%m:%d__%H:%M:%S}\n");
    write("data/master/00-areas.txt", "1\tvalley\n2\tfort\n");
    write("data/events/talks/5-hello.txt",
          "1\t0\t10_2\t0\tHello\n1\t0\t3\t1\tBye\n2\t0\t3\t0\tHm\n");
    talk({
        {"/info/info.php", "", "1,2,1@ようこそ,2@STONE is 2"},
        {"/setting/setting.php", "&ini_no=4", "1,a@2015-07-31 00:00:00,b@{not_banner},"},
        {"/setting/setting_broadcast.php", "&ini_no=21,4",
         "1,c@2015:08:02__13:30:00\n-\na@2015-07-31 00:00:00#-#b@{not_banner}#-#"},
        {"/csv/master.php", "&master_no=0", "1,1\tvalley\n2\tfort"},
        {"/event_adventure/dialog.php", "&event_id=5", "1,1@0@10_2@0@Hello@0@3@1@Bye,2@0@3@0@Hm"},
        {"/event_adventure/dialog.php", "&event_id=../../define", "11,no such table"},
        {"/settlement/get_app_pack.php", "", "1,0"},
    });
    EXPECT_EQ(post("/no/such/script.php")->status, 404);
}

TEST_F(ServerTest, LeavesOutWhatAServerMayLeaveOut)
{
    write("data/settings/04-summons.txt", "a\n-\n");
    start();
    server->writeSparingly();
    talk({
        {"/setting/setting.php", "&ini_no=4", "1,a,\n"},
        {"/user_item/select.php", "", "1,0\n"},
        {"/gacha/get_tradedata.php", "", "1,0\n"},
        {"/csv/master.php", "&master_no=17", "1,\n"},
        {"/event_adventure/dialog.php", "&event_id=5", "1\n"},
    });
}

TEST_F(ServerTest, APacksPageIsNotInTheListOfCampaigns)
{
    write("data/campaigns.txt", "11\t{not_banner}\t\t0\n21\t{not_banner}\t\t1\n");
    write("data/pages.txt",
          "/campaign/detail.php\t1\tPack\ttext\n/campaign/detail.php\t11\tHarvest\ttext\n"
          "/campaign/detail.php\t21\tWelcome\ttext\n");
    const std::string page = get("/campaign/detail.php?id=1&compel=1");
    EXPECT_NE(page.find("Pack"), page.npos);
    EXPECT_EQ(page.find("Harvest"), page.npos);
    const std::string list = get("/campaign/index.php?id=0");
    EXPECT_NE(list.find("Harvest"), list.npos);
    EXPECT_EQ(list.find("Pack"), list.npos);
    EXPECT_NE(list.find("Welcome"), list.npos);
    EXPECT_EQ(get("/campaign/index.php?id=0&beginner_flg=0").find("Welcome"), list.npos);
}

TEST_F(ServerTest, TheOddsPageAddsUpTheWeightsOfEachRarity)
{
    write("data/pages.txt", "/odds.php\t\tOdds\t%odds%\n");
    write("data/master/02-monsters.txt",  // the last column is the rarity
          "7\t\t\t\t\t\t\t\t1\n8\t\t\t\t\t\t\t\t1\n9\t\t\t\t\t\t\t\t5\n");
    write("data/summons.txt", "11_12\t0\t9:1\n1_2\t0\t7:3_9:1_8:2\n");
    const std::string page = get("/odds.php?id=1");
    EXPECT_NE(page.find("★5：16.7%<br>★1：83.3%"), page.npos) << page;
}

TEST_F(ServerTest, KeepsWhatPlayersChange)
{
    EXPECT_EQ(ask("/user_chara/select.php", "&column_no=6,2,0"), "1,1,85@@0");
    EXPECT_EQ(ask("/user_chara/update.php", "&column_no=2,18&param=a%2Cb%26c%09%E7%8E%8B,3"), "1");
    // All or nothing.
    EXPECT_EQ(ask("/user_chara/update.php", "&column_no=6,40&param=1,1"), "11,column 40");
    EXPECT_EQ(ask("/user_chara/update.php", "&column_no=6,18&param=1"),
              "11,a value for each column");
    start();
    EXPECT_EQ(ask("/user_chara/select.php", "&column_no=2,6,18"), "1,1,a，b&c 王@85@3");
    EXPECT_EQ(ask("/user_apppack/select.php"), "1,1,1@2015-07-31 12:00:00");

    // A player from before the server had packs and names.
    write("players/7.txt", "[user_chara]\n6\t12\n");
    start();
    EXPECT_EQ(ask("/user_chara/update.php", "&column_no=2&param=Mia"), "1");
    EXPECT_EQ(ask("/user_chara/select.php", "&column_no=6,2"), "1,1,12@Mia");
    EXPECT_EQ(ask("/user_apppack/select.php"), "1,1,1@2015-07-31 12:00:00");
    EXPECT_EQ(ask("/user_data/use_heal_actpt_item.php"), "11,a value is missing");
}

TEST_F(ServerTest, GivesEachNewPlayerAnId)
{
    EXPECT_EQ(ask("/regist/regist.php"), "1,10000001");
    start();
    EXPECT_EQ(ask("/regist/regist.php"), "1,10000002");
}

TEST_F(ServerTest, AnAccountOpensOnlyForItsPassword)
{
    write("players/8.txt", "[user_setting]\n2\tsecret\n");
    write("players/9.txt", "[user_setting]\n2\t\n");
    const std::string check = "/user_setting/pass_check.php";
    talk({{check, "&where_own_id=8&pass=Secret", "20"},
          {check, "&where_own_id=9&pass=", "20"},
          {check, "&where_own_id=10&pass=", "20"},
          {check, "&where_own_id=8&pass=secret", "1"}});
}

TEST_F(ServerTest, ClosesForMaintenance)
{
    write("data/maintenance.txt", "until 2 pm\n");
    EXPECT_EQ(ask("/info/info.php"), "3,until 2 pm");
    EXPECT_EQ(ask("/define/index.php").substr(0, 2), "1,");
    EXPECT_EQ(ask("/mainte/mainteResult.php"), "1,1");
    write("data/maintenance.txt", "# until 2 pm\n");
    EXPECT_EQ(ask("/mainte/mainteResult.php"), "1,0");
    EXPECT_EQ(ask("/info/info.php"), "1,0");
}

TEST_F(ServerTest, GoesWrongAsTold)
{
    write("data/notices.txt", "1\tnews\n");
    const std::string info = "/info/info.php";
    start();
    server->spoil(info, {.refusal = {"MAINTENANCE", {"closed"}}, .times = 1});
    EXPECT_EQ(ask(info), "3,closed");
    EXPECT_EQ(ask(info), "1,1,1@news");
    server->spoil(info, {.body = "<html>"});
    EXPECT_EQ(ask(info), "<html>");
    server->spoil(info, {.status = 503});
    EXPECT_EQ(post(info)->status, 503);
    server->spoil(info, {.cut = true});
    EXPECT_FALSE(post(info));
    server->heal(info);
    EXPECT_EQ(ask(info, "&x=1"), "1,1,1@news");

    const auto requests = server->requests(info);
    ASSERT_EQ(requests.size(), 6u);
    EXPECT_EQ(requests.back().body, "own_id=7&os_type=2&x=1");

    // A reply that hangs delays neither other replies nor the server's end.
    server->spoil(info, {.delay = 1h});
    std::thread waiting([this, info] { post(info); });
    while (server->requests(info).size() < 7) {
        std::this_thread::yield();
    }
    EXPECT_EQ(ask("/user_apppack/select.php").substr(0, 3), "1,1");
    const auto start = std::chrono::steady_clock::now();
    server.reset();
    EXPECT_LT(std::chrono::steady_clock::now() - start, 1s);
    waiting.join();
}

TEST_F(ServerTest, OffersDownloads)
{
    write("resources/hd/campaign/harvest.png", "harvest");
    write("resources/hd/download/image/a.png", "a");
    write("resources/download/monsters.zip/image/b.png", "b");
    write("resources/update/b.txt", "b");
    write("resources/hd/update/a.png", "a");
    EXPECT_EQ(get("/resource/campaign/harvest.png"), "harvest");
    EXPECT_EQ(get("/resource/download/download.txt"), "image/a.png\nmonsters.zip\n");
    EXPECT_EQ(get("/resource/download/image/a.png"), "a");
    EXPECT_EQ(get("/resource/update/update.txt"), "a.png\nb.txt\n");
    EXPECT_EQ(get("/resource/download/none.png"), "none");
    EXPECT_EQ(get("/resource/../data/define.txt"), "none");
    EXPECT_EQ(get("/resource/" + (folder / "data/define.txt").string()), "none");

    const std::string archive = get("/resource/download/monsters.zip");
    zip_t* const zip = zip_open_from_source(
        zip_source_buffer_create(archive.data(), archive.size(), 0, nullptr), 0, nullptr);
    ASSERT_TRUE(zip);
    for (const auto& [name, content] :
         {std::pair{"monsters/list.txt", "image/b.png\n"}, {"monsters/image/b.png", "b"}}) {
        char bytes[20]{};
        zip_file_t* const file = zip_fopen(zip, name, 0);
        ASSERT_TRUE(file) << name;
        zip_fread(file, bytes, sizeof bytes - 1);
        EXPECT_STREQ(bytes, content);
        zip_fclose(file);
    }
    zip_close(zip);
}
