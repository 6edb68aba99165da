#include <fstream>

#include "tests/app/played/RealGame.h"

using StartupPlayed = RealGame;

class NewcomerPlayed : public RealGame
{
protected:
    NewcomerPlayed() : RealGame({.player = "new"}) {}
};

TEST_F(NewcomerPlayed, AnAccountIsMadeOnTheFirstLaunchAlone)
{
    for (const int launches : {1, 2}) {
        play("wait trwLogo.png\nwait rewardFrame.png\nwait t_TouchStart.png");
        EXPECT_EQ(asked("/regist/regist.php"), 1);
        EXPECT_EQ(said("[measurement] first launch"), launches == 1);
        EXPECT_EQ(said("[advertising] player 10000001"), 1);
    }
}

TEST_F(StartupPlayed, ATouchSkipsTheAnnouncementOnceItIsFullyShown)
{
    for (const auto& [touch, skips] : {std::pair{"5", false}, {"40", true}}) {
        play(std::string("wait rewardFrame.png\n") + touch + " tap 5 5\n65 move 5 5");
        EXPECT_EQ(sees("rewardFrame.png"), !skips) << touch;
        EXPECT_EQ(sees("t_Bg.png"), skips) << touch;
    }
    std::string taps = "wait rewardFrame.png\n";
    for (int i = 1; i <= 10; ++i) {
        taps += std::to_string(2 * i) + " tap 5 5\n";
    }
    play(taps);
    EXPECT_TRUE(sees("hiddenFunctionArdy.png"));
}

TEST_F(StartupPlayed, GoesOnAfterEachCutLine)
{
    for (const char* path : {"/define/index.php", "/regist/regist.php", "/user_setting/select.php",
                             "/define/debug.php", "/contents_banner/get_data.php",
                             "/resource/contents_banner_download/image/harvest.png"}) {
        server.spoil(path, {.cut = true, .times = 2});
    }
    play("wait t_TouchStart.png");
    EXPECT_EQ(asked("/define/index.php"), 3);
    EXPECT_EQ(asked("/regist/regist.php"), 3);
}

TEST_F(StartupPlayed, OffersARetryAfterEachRefusal)
{
    // A hotspot's page, a table without numbers, and codes without a meaning
    for (const char* body : {"<html>Welcome to our hotspot</html>", "OK"}) {
        server.spoil("/define/index.php", {.body = body, .times = 1});
        play("tap もう一度\nwait t_TouchStart.png");
    }
    std::filesystem::remove_all(phone);
    for (const char* path : {"/regist/regist.php", "/user_setting/select.php", "/define/debug.php",
                             "/contents_banner/get_data.php"}) {
        server.spoil(path, {.body = "777,no", .times = 1});
    }
    play("tap もう一度\ntap もう一度\nwait t_TouchStart.png");
    EXPECT_EQ(asked("/regist/regist.php"), 3);
}

TEST_F(StartupPlayed, WaitsForASlowServerAsLongAsThePlayerWants)
{
    for (const char* path : {"/define/index.php", "/regist/regist.php", "/user_setting/select.php",
                             "/define/debug.php", "/contents_banner/get_data.php"}) {
        server.spoil(path, {.delay = std::chrono::milliseconds(300), .times = 1});
    }
    play("wait t_TouchStart.png");
    play("wait 通信中\n0 back");
    EXPECT_EQ(said("アプリを終了しますか"), 1);
}

// After a kill during any request, the game starts again with the same account.
TEST_F(StartupPlayed, SurvivesBeingKilled)
{
    for (const char* path : {"/user_setting/select.php", "/define/debug.php",
                             "/resource/contents_banner_download/image/harvest.png"}) {
        std::filesystem::remove_all(phone / "image");  // the last kill may have come too late
        playUntilKilled(path);
    }
    play("wait t_TouchStart.png");
    EXPECT_EQ(asked("/regist/regist.php"), 1);
    EXPECT_EQ(said("[advertising] player 10000001"), 1);
}

// Java frees what the game uses as soon as nothing holds it up.
TEST_F(StartupPlayed, EndsBeforeTheProgramThatIsToldToStop)
{
    playUntilKilled("/contents_banner/get_data.php", SIGTERM);
    EXPECT_EQ(said("frames, median"), 1);  // the last thing that the game does
}

TEST_F(StartupPlayed, AnOldVersionLeadsToTheStore)
{
    server.spoil("/user_setting/select.php",
                 {.refusal = {"VERSION_UP", {"", "", "http://localhost/store"}}});
    play("tap 更新する");
    EXPECT_EQ(said("[browser] http://localhost/store"), 1);
    EXPECT_TRUE(sees("新しいバージョンがあります"));
}

// --- Maintenance

TEST_F(StartupPlayed, MaintenancePassesWithBanners)
{
    server.spoil("/user_setting/select.php",
                 {.refusal = {"MAINTENANCE", {"午後2時ごろ#n終わる予定です"}}, .times = 1});
    server.spoil("/mainte/mainteResult.php", {.body = "1,1", .times = 1});
    // Only the server's second reply says that the maintenance is over.
    play(R"(
wait 午後2時ごろ
wait 終わる予定です
wait statusBannerOn.png
10 tap 160 62
20 tap 305 465
40 pause
41 resume
80 pause
81 resume
tap 閉じる
wait t_TouchStart.png)");
    EXPECT_EQ(said("[page] http://" + server.address() + "/campaign/detail.php?id=11"), 1);
    EXPECT_EQ(asked("/mainte/mainteResult.php"), 2);
}

TEST_F(StartupPlayed, MaintenanceEndsARunningGame)
{
    for (const char* script : {"/csv/master_broadcast.php", "/user_setting/set_push_reg_id.php"}) {
        server.spoil(script, {.refusal = {"MAINTENANCE", {""}}, .times = 1});
        play(
            "tap t_TouchStart.png\nwait mainteBg.png\nwait statusBannerOn.png\n1 pause\n2 "
            "resume\ntap 閉じる\n"
            "tap t_TouchStart.png\nwait footerBg.png");
    }
}

TEST_F(StartupPlayed, MaintenanceShowsTheBannersThereAre)
{
    server.spoil("/user_setting/select.php", {.refusal = {"MAINTENANCE", {""}}, .times = 1});
    server.spoil("/mainte/get_data.php",
                 {.body = "1,5,harvest.png@http://localhost/1@0,gone.png@http://localhost/2@0,@@0,"
                          "../../3.dat@http://localhost/3@0,title.png@title@0"});
    // Flicks back beyond the first banner and on to the second; then the banners turn twice by
    // themselves.
    play(R"(
wait statusBannerOn.png
10 down 100 60
11 up 200 60
12 tap 160 60
13 down 200 60
14 up 100 60
170 tap 160 60
330 tap 160 60
wait t_TouchStart.png)");
    EXPECT_EQ(said("[browser] http://localhost/1"), 2);
    EXPECT_EQ(said("[browser]"), 2);

    server.spoil("/user_setting/select.php", {.refusal = {"MAINTENANCE", {""}}, .times = 1});
    play("wait statusBannerOn.png");
    EXPECT_EQ(sees("statusBannerOff.png"), 1);
}

TEST_F(StartupPlayed, MaintenanceWithoutBannersLeadsToTheTitle)
{
    for (const char* banners : {"1,0", "777,no"}) {
        server.spoil("/user_setting/select.php", {.refusal = {"MAINTENANCE", {""}}, .times = 1});
        server.spoil("/mainte/get_data.php", {.body = banners});
        play("tap buttonGameTitle.png\nwait t_TouchStart.png");
    }
}

// --- The account is in use on another phone

namespace {

// The taps from the title or the lock-out screen to the transfer form.
const std::string kToTransfer = R"(
tap メニュー
wait transferButtonBase.png
15 tap 90 240
wait inputId.png
)";

std::string typed(const std::string& id, const std::string& password)
{
    return "2 tap 207 218\n4 type " + id + "\n6 tap 207 182\n8 type " + password +
           "\n10 tap 160 110\n";
}

}  // namespace

TEST_F(StartupPlayed, AnAccountMovesFromPhoneToPhone)
{
    play("wait t_TouchStart.png");
    std::filesystem::remove_all(phone);
    play("wait t_TouchStart.png");
    const std::string oldFile = phone / "34.dat";  // left by the previous account
    std::ofstream(oldFile) << "1234";

    server.spoil("/user_setting/select.php", {.refusal = {"PLURAL_DEVICE_ERROR"}, .times = 1});
    play(kToTransfer + typed("10000001", "wrong") + "tap 戻る\n" +
         "wait inputId.png\n2 tap 207 182\n4 type maou1234\n6 tap 160 110\nwait footerBg.png");
    EXPECT_EQ(server.requests("/user_setting/pass_check.php").back().body,
              "os_type=2&where_own_id=10000001&pass=maou1234&cid_skip=1");
    EXPECT_EQ(server.requests("/transfer/transfer.php").back().body,
              "own_id=10000001&os_type=2&before_own_id=10000002");
    EXPECT_FALSE(std::filesystem::exists(oldFile));

    play("wait t_TouchStart.png");
    EXPECT_EQ(said("[advertising] player 10000001"), 1);
    EXPECT_EQ(asked("/regist/regist.php"), 2);
}

TEST_F(NewcomerPlayed, AnAccountThatHasMovedIsKnownAtOnce)
{
    record.set("user_setting", setting::kPassword, "maou1234");
    play("wait t_TouchStart.png");
    std::filesystem::remove_all(phone);
    // The game ends before the bar is full.
    play("wait t_TouchStart.png" + kToTransfer + typed("10000001", "maou1234") + "25 move 0 0");
    EXPECT_TRUE(sees("通信中"));
    EXPECT_EQ(standin::readFile(phone / "6.dat"), std::string(8, '\0'));  // without the opening
    play("wait t_TouchStart.png");
    EXPECT_EQ(said("[advertising] player 10000001"), 1);
}

TEST_F(StartupPlayed, ThePlayerIsToldWhereverTheGameLearnsOfTheOtherPhone)
{
    for (const auto& [script, shown] : {std::pair{"/csv/master_broadcast.php", "mainteBg.png"},
                                        {"/user_setting/set_push_reg_id.php", "transferBg.png"}}) {
        server.spoil(script, {.refusal = {"PLURAL_DEVICE_ERROR"}, .times = 1});
        play(std::string("tap t_TouchStart.png\nwait ") + shown);
        EXPECT_TRUE(sees(shown));
    }
}

TEST_F(StartupPlayed, CancelLeadsBackToWhereTheTransferWasChosen)
{
    server.spoil("/user_setting/select.php", {.refusal = {"PLURAL_DEVICE_ERROR"}, .times = 1});
    play(kToTransfer + "tap キャンセル\nwait mainteBg.png" + kToTransfer);
    EXPECT_EQ(asked("/transfer/transfer.php"), 0);
    play("wait t_TouchStart.png" + kToTransfer + "tap キャンセル\nwait t_TouchStart.png");
}

// The server insists on the other phone.
TEST_F(StartupPlayed, OffersARetryOnTheWayToTheTransfer)
{
    server.spoil("/user_setting/select.php", {.refusal = {"PLURAL_DEVICE_ERROR"}, .times = 2});
    play(R"(
tap メニュー
wait transferButtonBase.png
15 tap 90 240
tap もう一度
wait inputId.png)");
}

TEST_F(StartupPlayed, OnlyWhatCanBeAnAccountIsAskedFor)
{
    std::string taps = "wait t_TouchStart.png";
    for (const auto& [id, password] : {std::pair{"12a", "abcd"}, {"123", "abc"}, {"123", "ab-d"}}) {
        taps += kToTransfer + typed(id, password) + "tap キャンセル\nwait t_TouchStart.png";
    }
    play(taps);
    EXPECT_EQ(asked("/user_setting/pass_check.php"), 0);

    server.spoil("/user_setting/pass_check.php", {.body = "1"});
    server.spoil("/transfer/transfer.php", {.cut = true});
    play("wait t_TouchStart.png" + kToTransfer + typed("00123", "Abc1") + "wait 00123");
    EXPECT_EQ(server.requests("/user_setting/pass_check.php").back().body,
              "os_type=2&where_own_id=00123&pass=Abc1&cid_skip=1");
    EXPECT_EQ(server.requests("/transfer/transfer.php").back().body,
              "own_id=123&os_type=2&before_own_id=10000001");
    EXPECT_EQ(said("[alert] Error[-2]: 通信に失敗しました"), 1);
    EXPECT_FALSE(sees("****"));
}

TEST_F(StartupPlayed, ARepairBringsAllResourcesAgain)
{
    const std::string file = "/resource/download/monsters.zip";
    for (const int launch : {1, 2}) {
        play("tap t_TouchStart.png\nwait footerBg.png");
        EXPECT_EQ(asked(file), 1) << launch;
    }
    play(R"(
wait t_TouchStart.png
tap メニュー
wait iconOthersOption.png
15 tap 160 250
wait footerBg.png)");
    EXPECT_EQ(asked(file), 2);
}
