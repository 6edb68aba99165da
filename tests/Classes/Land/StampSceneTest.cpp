#include <gtest/gtest.h>

#include "GameLibs/GameData/Places.h"
#include "tests/Classes/Land/ListGame.h"

namespace {

// Presses on until Close, and returns a letter for each popup.
std::string readPopups(WholeGame& game, const std::string& shots)
{
    const std::pair<const char*, char> kinds[] = {{"きょうのログインボーナス", 'S'},
                                                  {"連続ログイン", 'C'},
                                                  {"次のごほうび", 'N'},
                                                  {"ゲームを始めて", 'A'},
                                                  {"累計", 'T'}};
    std::string read;
    while (!game.sees("閉じる")) {
        game.tap("次へ");
        game.step(10);
        for (const auto& [text, letter] : kinds) {
            if (game.reads(text)) read += letter;
        }
        game.shot(shots + read);
    }
    game.tap("閉じる");
    return read;
}

// The world may count the log-in days of several periods, and tells of each in a popup.
void keepOnePeriod(WholeGame& game)
{
    game.world.change("settings/20", [](standin::Table& periods) { periods.resize(1); });
}

}  // namespace

TEST(StampSceneTest, TheKindAndTheDaysInARowChooseThePopups)
{
    const struct
    {
        int kind;
        int daysInRow;
        int cell;
        const char* popups;
    } days[] = {
        {1, 14, 0, "SC"}, {1, 15, 99, "S"}, {2, 15, 4, "SA"}, {3, 4, 4, "SCT"}, {4, 4, 4, "SCAT"}};
    for (const auto& day : days) {
        WholeGame game;
        keepOnePeriod(game);
        game.record.set("user_data", userData::kStampKind, day.kind);
        game.record.set("user_data", userData::kDaysInRow, day.daysInRow);
        game.record.set("user_data", userData::kStampCell, day.cell);
        game.start();
        ASSERT_EQ(game.place(), place::kStamp);
        game.tap(engine::Vec{160, 200});
        game.step(20);
        game.tap(engine::Vec{160, 200});  // a second touch doesn't stop the card
        game.step(60);
        game.shot("stamp-pushed");
        EXPECT_EQ(readPopups(game, "stamp-"), day.popups);
        game.waitFor(place::kHome);
        EXPECT_EQ(game.record.number("user_data", userData::kStampKind), 0);
    }
}

TEST(StampSceneTest, TheThirdDayOpensAPanelAndADayWithoutRewardSaysWhenTheNextComes)
{
    WholeGame game({.tall = true});
    game.record.set("user_data", userData::kMissionDays, 2);
    game.record.set("user_data", userData::kLoginDays, 4);
    game.world.remove("settings/10", {4, 5});
    game.world.clear("settings/20");
    game.start();
    game.skipTime(24 * 3600);
    game.start();
    ASSERT_EQ(game.place(), place::kStamp);
    game.waitFor("次へ");
    game.shot("stamp-card-tall");
    EXPECT_EQ(game.sees("loginStamp1.png"), 5);
    EXPECT_EQ(readPopups(game, "stamp-tall-"), "SN");
    game.waitFor("panelMissionText.png");
    game.tap("次へ");
    game.tap("閉じる");
    game.waitFor(place::kHome);
    EXPECT_EQ(game.record.text("user_data", userData::kMissions), "101011111");
}

TEST(StampSceneTest, TheCardAndItsPanelLeadHomeThoughTheServerNotesNeither)
{
    WholeGame game;
    game.record.set("user_data", userData::kStampKind, 1);
    game.record.set("user_data", userData::kMissionDays, 3);
    for (const char* script : {"/tutorial/tutorial_mission.php", "/user_data/update.php"}) {
        game.server.spoil(script, {.status = 500});
    }
    game.start();
    readPopups(game, "stamp-outage-");
    game.waitFor("panelMissionText.png");
    game.tap("次へ");
    game.tap("閉じる");
    EXPECT_NO_THROW(game.waitFor(place::kHome));
}

TEST(StampSceneTest, ADayWithoutAnyRewardLeadsHomeWithoutAPopup)
{
    for (const int kind : {1, 5}) {
        WholeGame game;
        game.record.set("user_data", userData::kStampKind, kind);
        game.record.clear("log_ins");
        game.world.change("settings/6", [](standin::Table& card) { card.resize(1); });
        game.world.change("settings/10", [](standin::Table& days) { days.resize(1); });
        game.start();
        if (kind == 1) game.tap("次へ");  // on the stamp card
        game.waitFor(place::kHome);
        game.step(10);
        EXPECT_FALSE(game.sees("閉じる"));
        EXPECT_EQ(game.record.number("user_data", userData::kStampKind), 0);
    }
}

TEST(StampSceneTest, ADayThatBeginsDuringAVisitShowsItsOwnRewards)
{
    constexpr unsigned kMarket = 1003;  // an area with three entries a day
    for (const bool isLastCell : {false, true}) {
        ListGame game({.clock = "2015-08-01 23:50:00"});
        keepOnePeriod(game);
        game.record.set("user_data", userData::kStampCell, isLastCell ? 9 : 4);
        game.record.set("user_data", userData::kMissionDays, 0);
        game.record.set("user_data", userData::kMedals, 41);
        game.record.set("log_ins", {1, 1}, 2, 2);  // the third day has a reward
        game.record.set("entries", {0, kMarket}, 1, 3);
        game.start(place::kSellMonster);
        EXPECT_FALSE(game.user().adventure.hasEntriesLeft(kMarket));

        game.skipTime(20 * 60);
        game.tap(game.slot(40));
        game.tap("OK");
        game.tap("決定");
        game.settle();
        // The last cell's rewards are shown at home, where the first popup is open already.
        if (isLastCell) game.goTo(place::kHome);
        EXPECT_EQ(readPopups(game, "midnight-"), isLastCell ? "T" : "SCT");
        game.waitFor(place::kHome);
        EXPECT_TRUE(game.sees("42"));
        EXPECT_TRUE(game.user().adventure.hasEntriesLeft(kMarket));
    }
}

// A shop only reloads the player's record, and the way into the adventure nothing.
TEST(StampSceneTest, TheRewardsOfADayThatBeganInAShopAreInTheMailbox)
{
    WholeGame game({.clock = "2015-08-01 23:50:00"});
    game.record.clear("mails");
    game.record.set("user_data", userData::kMissionDays, 0);
    game.start(place::kSpecialItemBuy);
    game.skipTime(20 * 60);
    game.pick("早足の砂時計");
    game.tap("購入する");
    game.tap("閉じる");
    game.goTo(place::kContinentSelect);
    game.tap("はじまりの大地");
    game.waitFor(place::kStamp);
    readPopups(game, "shop-");
    game.waitFor(place::kHome);
    const std::size_t rewards = game.record.rows("mails").size();
    EXPECT_GT(rewards, 0u);
    EXPECT_EQ(UserData::getInstance().mail.records().size(), rewards);
}

// Home and the union's menu notice the new day by themselves, the adventure's lists when the player
// goes on, and all others on the way out.
TEST(StampSceneTest, ANightInTheBackgroundBringsTheNewDaysCardAndSpin)
{
    const std::pair<Place, const char*> places[] = {{place::kHome, ""},
                                                    {place::kUnionMenu, ""},
                                                    {place::kContinentSelect, "はじまりの大地"},
                                                    {place::kMarketMenu, "footerButton1.png"}};
    for (const auto& [left, next] : places) {
        WholeGame game;
        game.record.set("user_data", userData::kMissionDays, 0);
        game.record.set("user_data", userData::kMedals, 0);
        game.start();
        EXPECT_TRUE(game.sees("MenuSlotIconMask.png"));
        game.goTo(left);
        game.leaveFor(20 * 3600);
        if (*next) game.tap(next);
        game.waitFor(place::kStamp);
        readPopups(game, "night-");
        game.waitFor(place::kHome);
        EXPECT_TRUE(game.sees("MenuSlotIcon.png"));
        game.shot("night-home");
    }
}

TEST(StampSceneTest, ANightInTheBackgroundBringsTheServersUpdate)
{
    constexpr unsigned kNewArea = 1095, kNewItem = 200399;
    const auto copy = [](int id, unsigned newId, int nameColumn) {
        return [=](standin::Table& rows) {
            standin::Row row = *std::ranges::find_if(
                rows, [&](const standin::Row& each) { return each[0] == std::to_string(id); });
            row[0] = std::to_string(newId);
            if (nameColumn > 0) row[nameColumn] = "新しいもの";
            rows.push_back(row);
        };
    };
    WholeGame game;
    game.start();
    game.world.change("master/0", copy(1010, kNewArea, 2));
    game.world.change("events/current", copy(1010, kNewArea, 0));
    game.world.change("master/6", copy(200301, kNewItem, 5));
    game.world.change("notices", copy(5, 6, 5));
    game.world.clear("campaigns");
    game.world.remove("packs", {0, 2});
    game.leaveFor(20 * 3600);
    game.waitFor(place::kStamp);
    EXPECT_EQ(MasterData::getInstance().items.find(kNewItem).name, "新しいもの");
    const GameData& data = GameData::getInstance();
    EXPECT_TRUE(data.events.records().contains(kNewArea));
    EXPECT_EQ(data.notices.infoList().back().title, "新しいもの");
    EXPECT_FALSE(data.settlement.packs().contains(2));
    EXPECT_TRUE(
        data.campaigns.getCampaignData(CampaignScreen::Summon, {}, data.getSystemTime()).empty());
}

// Home and the launch don't load these tables, but the land does.
TEST(StampSceneTest, AMidnightDuringPlayBringsNewEvolutions)
{
    constexpr unsigned kNew = 99;
    WholeGame game({.clock = "2015-08-01 23:50:00"});
    game.record.set("user_data", userData::kMissionDays, 0);
    game.start(place::kMonsterMenu);
    game.world.set("master/13", {0, 1}, 0, kNew);
    game.goTo(place::kHome);
    game.skipTime(20 * 60);
    game.waitFor(place::kStamp);
    readPopups(game, "evolutions-");
    game.waitFor(place::kHome);
    game.goTo(place::kMonsterMenu);
    EXPECT_TRUE(MasterData::getInstance().evolutions.records().contains(kNew));
}

TEST(StampSceneTest, ADayWithoutACardOnlyRenewsHome)
{
    WholeGame game({.clock = "2015-08-01 23:50:00"});
    game.record.set("user_data", userData::kStampCell, 9);
    game.record.set("user_data", userData::kMedals, 0);
    game.world.change("settings/10", [](standin::Table& days) { days.resize(1); });
    game.world.clear("settings/20");
    game.start();
    game.skipTime(20 * 60);
    game.waitFor("MenuSlotIcon.png");
    EXPECT_EQ(game.place(), place::kHome);
    const auto asked = game.server.requests("/user_login_bonus/select.php").size();
    game.step(300);
    EXPECT_EQ(game.server.requests("/user_login_bonus/select.php").size(), asked);
}

TEST(StampSceneTest, ANewMonthBringsItsOwnCard)
{
    WholeGame game({.clock = "2015-08-31 23:50:00"});
    game.start();
    game.world.change("settings/6", [](standin::Table& card) {
        for (std::size_t cell = 1; cell < card.size(); ++cell) {
            card[cell][1] = "{USER_MAIL_DISTRIBUTION_TYPE_REAL_MONEY}";
        }
    });
    game.skipTime(20 * 60);
    game.waitFor(place::kStamp);
    game.waitFor("次へ");
    game.shot("stamp-new-month");
    EXPECT_TRUE(game.sees("buttonBuyStone5.png"));
}
