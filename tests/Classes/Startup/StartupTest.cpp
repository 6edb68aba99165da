#include <gtest/gtest.h>

#include "Classes/Startup/StartupLoadingThread.h"
#include "GameLibs/Common/ContentsBanner.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/DownloadResources.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "engine/Director.h"
#include "tests/Classes/WholeGame.h"

using namespace std::chrono_literals;

namespace {

// From the title or the lock-out screen.
void fillTransferForm(WholeGame& game)
{
    game.play("tap メニュー\nwait transferButtonBase.png\n15 tap 90 240\nwait inputId.png");
    game.tap(game.find("inputId.png", 0));
    game.type("10000001");
    game.tap(game.find("inputId.png", 1));
    game.type("maou1234");
}

}  // namespace

// As when a table ends with an empty line.
TEST(StartupTest, AnEmptyRowKeepsNobodyFromTheGame)
{
    WholeGame game;
    const std::size_t notices = game.world.rows("notices").size();
    for (const char* const table :
         {"notices", "packs", "stone-prices", "events/current", "banners"}) {
        game.world.add(table, {""});
    }
    game.start();
    EXPECT_EQ(game.place(), place::kHome);
    EXPECT_EQ(GameData::getInstance().notices.infoList().size(), notices);
    EXPECT_TRUE(ContentsBanner::getInstance().showsBanners());
}

// Some file servers say 403 for what they don't have, and send half of what is being uploaded.
TEST(StartupTest, ABannerThatIsntUploadedYetHoldsUpNoOtherAndComesLater)
{
    const standin::Trouble troubles[] = {{.status = 403}, {.body = "\x89PNG"}};
    for (const standin::Trouble& trouble : troubles) {
        constexpr const char* kLate = "/resource/contents_banner_download/image/harvest.png";
        WholeGame game;
        game.server.spoil(kLate, trouble);
        game.start();
        EXPECT_EQ(game.asked(kLate), 1);
        EXPECT_FALSE(game.savedFile("image/UI/contentsBanner/harvest.png"));
        EXPECT_TRUE(game.savedFile("image/UI/contentsBanner/summon.png"));
        game.server.heal(kLate);
        game.start();
        EXPECT_TRUE(game.savedFile("image/UI/contentsBanner/harvest.png"));
    }
}

TEST(StartupTest, ALoadBeginsWithoutTheProgressOfABrokenOffOne)
{
    WholeGame game;
    game.server.spoil("/resource/download/download.txt", {.body = "a.png\n"});
    game.server.spoil("/resource/download/a.png", {.status = 404});
    game.launch();
    game.tap("t_TouchStart.png");
    game.tap("タイトルへ");
    game.waitFor("t_TouchStart.png");
    const StartupLoadingThread next;
    EXPECT_EQ(DownloadResources::getInstance().progress().total, 0);
}

TEST(StartupTest, HangingBannersKeepNobodyFromTheGame)
{
    for (const char* path : {"/contents_banner/get_data.php",
                             "/resource/contents_banner_download/image/harvest.png"}) {
        WholeGame game;
        game.useRealTime();
        game.server.spoil(path, {.delay = 1h});
        EXPECT_NO_THROW(game.start()) << path;
    }
}

// The server has a bonus for stones to give, the platform has written a new text for it, and the
// player hears of the beginners' bonus.
TEST(StartupTest, ScriptsThatNobodyMissesMayFailForGood)
{
    constexpr const char* kScripts[] = {"/system/time.php",
                                        "/contents_banner/get_data.php",
                                        "/user_stone_buy_bonus/update.php",
                                        "/user_setting/set_push_reg_id.php",
                                        "/tutorial/biginner.php",
                                        "/user_setting/update.php"};
    const standin::Trouble troubles[] = {
        {.status = 500}, {.body = "<html>"}, {.cut = true}, {.refusal = {"DATA_NONE"}}};
    for (const standin::Trouble& trouble : troubles) {
        WholeGame game;
        game.record.change("stone_bonus", [](standin::Table& bonus) { bonus.back()[0] = "1"; });
        game.record.set("user_data", userData::kBeginnerFlags, 0);
        game.saveFile(savedFile::kClientText, "a text");
        for (const char* script : kScripts) {
            game.server.spoil(script, trouble);
        }
        game.start();
        game.step(300);
        EXPECT_FALSE(game.sees(generalText("Retry"))) << game.texts();
        for (const char* script : kScripts) {
            EXPECT_GT(game.asked(script), 0) << script;
        }
    }
}

TEST(StartupTest, HangingBannersKeepNobodyInMaintenance)
{
    for (const char* path :
         {"/mainte/get_data.php", "/resource/mainte_download/image/harvest.png"}) {
        WholeGame game;
        game.useRealTime();
        game.server.spoil("/define/debug.php", {.refusal = {"MAINTENANCE"}, .times = 1});
        game.server.spoil(path, {.delay = 1h});
        game.launch();
        game.tap("buttonGameTitle.png");
        EXPECT_NO_THROW(game.play("start")) << path;
    }
}

TEST(StartupTest, MaintenanceLeavesNoErrorBehind)
{
    WholeGame game;
    game.server.spoil("/define/debug.php", {.refusal = {"MAINTENANCE"}, .times = 1});
    game.server.spoil("/mainte/get_data.php", {.status = 503});
    game.launch();
    game.waitFor("buttonGameTitle.png");
    game.leaveFor(1);
    game.waitFor(generalText("Close"));  // the maintenance is over
    game.tap("buttonGameTitle.png");
    game.play("start\nsettle");
    EXPECT_FALSE(game.sees(generalText("Retry"))) << game.texts();
}

TEST(StartupTest, ALongLineAboutMaintenanceStaysWithinItsPanel)
{
    const std::string line = "終わりは、12月29日（火）の午後2時30分ごろの予定です。";
    WholeGame game;
    game.server.spoil("/define/debug.php", {.refusal = {"MAINTENANCE", {line}}, .times = 1});
    game.launch();
    game.waitFor(line);
    game.shot("maintenance");
    const engine::Node& text = *game.nodes(line).front();
    const engine::Node& panel = *game.nodes("mainteBg.png").front();
    EXPECT_GT(text.toWindow({}).x, panel.toWindow({}).x);
}

// The phone has seen newer mail and more applicants than this account has, and awaits a making.
TEST(StartupTest, AMovedAccountIsGreetedAsOnANewPhone)
{
    constexpr const char* kLight = "alterationSineBase.png";
    WholeGame game;
    game.start();
    const int lights = game.sees(kLight);
    const std::time_t tomorrow = game.now() + kSecondsPerDay;
    DatFileUtil::writeLastRegist({.newestMail = static_cast<std::uint32_t>(game.now())});
    DatFileUtil::writeAppliedList(99);
    DatFileUtil::writeMakeNotify({{"make0", tomorrow}});
    game.start();
    EXPECT_EQ(game.sees(kLight), lights - 3);  // of mail, home and applicants

    game.launch();
    game.waitFor("t_TouchStart.png");
    fillTransferForm(game);
    game.tap("決定");
    game.waitFor(place::kHome);
    EXPECT_EQ(game.sees(kLight), lights);
    EXPECT_TRUE(DatFileUtil::readMakeNotify(game.now()).empty());
    EXPECT_EQ(game.javaCalls("cancelStatusNotification").size(), 1u);
}

// Both taps come in one long frame. The lock-out screen takes the form's place only after it.
TEST(StartupTest, ACancelledTransferMovesNoAccount)
{
    WholeGame game;
    game.server.spoil("/user_setting/select.php", {.refusal = {"PLURAL_DEVICE_ERROR"}, .times = 1});
    game.launch();
    fillTransferForm(game);
    for (const char* button : {"キャンセル", "決定"}) {
        const engine::Vec place = game.find(button);
        engine::director().fingerDown(1, place);
        engine::director().fingerUp(1, place);
    }
    game.waitFor("mainteBg.png");
    game.settle();
    EXPECT_EQ(game.asked("/user_setting/pass_check.php"), 0);
}
