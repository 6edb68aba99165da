#include "GameLibs/GameData/EventAdventure.h"

#include <filesystem>

#include "GameLibs/Core/CPPMyStd.h"
#include "tests/GameLibs/UserData/UserStage.h"

namespace {

constexpr const char* kList = "/event_adventure/list.php";
constexpr const char* kTalk = "/event_adventure/dialog.php";
constexpr const char* kEntry = "/user_event_adventure/check_event_entry.php";

std::time_t at(const std::string& time)
{
    return CPPMyStd::dateToUnixTime("2026-05-10 " + time);
}

class EventAdventureTest : public UserStage
{
protected:
    EventAdventureTest()
        : UserStage(
              "EVENT_FLG_SERIES@2,EVENT_FLG_RANKING@3,USER_ADVENTURE_STATE_NEW@1,"
              "USER_ADVENTURE_STATE_NORMAL@2,USER_ADVENTURE_STATE_CLEAR@3")
    {
    }

    void SetUp() override
    {
        UserStage::SetUp();
        // Id, clear kind, last dungeon, dungeons, entries a day; the extra page.
        const std::string gap = "\t0\t0\t0\t0\t0\t0\t0\t0\t0";
        master.areas.take(
            "1001\t2\t\t\t0\t11:13\n1002\t1\t\t\t0\t21:22\n1003\t2\t\t\t0\t31:32\t0\t0\t1" + gap +
            "\t1\n1004\t1\t\t\t42\t41:42\n1005\t1\t\t\t52\t51:52\n" + "1006\t1\t\t\t0\t61");
        master.dungeons.take("42\t1004\n52\t1005");
        setReply(kTalk, "1,1@0@10_2@1@ああ#nいい");
    }

    // Loads the events at half past twelve. `rows` are the server's, one for each event.
    void load(const std::vector<std::string>& rows)
    {
        std::string reply = "1," + std::to_string(rows.size());
        for (const std::string& row : rows) {
            reply += "," + row;
        }
        setReply(kList, reply);
        events.createEventData();
        ASSERT_TRUE(stepUntil([this] { return events.checkEventAllRequestData(user, kNow); }));
    }
    std::vector<unsigned> listed() const
    {
        std::vector<unsigned> ids;
        for (const auto& [id, event] : events.records()) {
            ids.push_back(id);
        }
        return ids;
    }

    using Ids = std::vector<unsigned>;
    const std::time_t kNow = at("12:30:00");
    const std::string today = "@2026-05-10 00:00:00@2026-05-10 12:30:00";
    const std::string yesterday = "@2026-05-09 00:00:00@2026-05-10 12:29:59";
    EventAdventure events;
};

}  // namespace

TEST_F(EventAdventureTest, ListsWhatIsOn)
{
    const std::string hours =
        "@1_2026-05-10 12:00:00_2026-05-10 13:00:00_2026-05-10 19:00:00_"
        "2026-05-10 20:00:00@1@0";
    load({"1001" + yesterday + "@0@1@0",
          "1002" + yesterday + "@0@3@101:2_201:3@1@1" + today + "@1@0@0@1",
          "1003" + yesterday + hours, "1004" + today + "@0@1", "999" + today + "@0@1"});
    EXPECT_EQ(listed(), (Ids{1002, 1003, 1004}));

    const EventAdventureData& ranking = events.getEventData(1002);
    EXPECT_EQ(ranking.boosts, (std::map<unsigned, int>{{101, 2}, {201, 3}}));
    EXPECT_EQ(ranking.tradeWindow.end, kNow);
    EXPECT_TRUE(ranking.trade && ranking.rewardList && ranking.pointDetail);
    EXPECT_FALSE(ranking.summon || ranking.secondRowBoosts);
    EXPECT_EQ(events.getEventData(1001).id, 0u);

    EXPECT_EQ(events.openAreas(user, kNow), (Ids{1002, 1003, 1004}));
    EXPECT_TRUE(events.getExtraFlg(user, at("19:00:00")));
    EXPECT_FALSE(events.getExtraFlg(user, at("18:00:00")));
    EXPECT_EQ(events.openAreas(user, at("18:00:00")), (Ids{1002, 1004}));
    user.adventure.updateAdventureLimit(1003);
    EXPECT_FALSE(events.getExtraFlg(user, kNow));

    EXPECT_EQ(told(kEntry).size(), 1u);
}

TEST_F(EventAdventureTest, NextWeeksHoursDontHideTodays)
{
    const std::string now = "1003" + today + "@1_2026-05-10 12:00:00_2026-05-10 13:00:00@1@0";
    const std::string next =
        "1003@2026-05-17 00:00:00@2026-05-18 00:00:00@1_2026-05-17 12:00:00_2026-05-17 "
        "13:00:00@1@0";
    const std::time_t nextWeek = kNow + 7 * kSecondsPerDay;
    for (const auto& rows : {std::vector{now, next}, {next, now}}) {
        load(rows);
        EXPECT_EQ(events.openAreas(user, kNow), Ids{1003});
        events.update(user, nextWeek);
        EXPECT_EQ(events.openAreas(user, nextWeek), Ids{1003});
    }
}

TEST_F(EventAdventureTest, ASeriesCanBePlayedToItsEnd)
{
    const std::string row = "1001" + today + "@0@2@1@1:2:11:12_2:1:13@1:901:902_2:903";
    load({row});
    const EventAdventureData& series = events.getEventData(1001);
    EXPECT_EQ(series.seriesStages.at(1).dungeonIds, (Ids{11, 12}));
    EXPECT_EQ(series.seriesStages.at(1).talks, (Ids{901, 902}));
    EXPECT_EQ(told(kTalk),
              (std::vector<std::string>{"&event_id=901", "&event_id=902", "&event_id=903"}));
    const std::vector<_DialogData>& lines = events.getEventDialogData(902, 1);
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_EQ(lines[0].speaker, 10);
    EXPECT_EQ(lines[0].expression, 2);
    EXPECT_EQ(lines[0].text, "ああ\nいい");
    EXPECT_EQ(CPPMyStd::readFile("event902.dat"), "1$$1@0@10_2@1@ああ#nいい");

    load({row});
    EXPECT_TRUE(told(kTalk).empty());

    user.adventure.eventSeries.clears[1001] = {{1, 2}, {2, 0}};
    EXPECT_EQ(events.openAreas(user, kNow), Ids{1001});
    user.adventure.eventSeries.clears[1001][2] = 1;
    EXPECT_EQ(events.openAreas(user, kNow), Ids{});
}

TEST_F(EventAdventureTest, ARowThatEndsWithItsKindIsAPlainEvent)
{
    load({"1001" + today + "@0@2"});
    EXPECT_EQ(told(kTalk), std::vector<std::string>{"&event_id=1001"});
    EXPECT_NE(user.adventure.dungeonState(11), 0);
}

TEST_F(EventAdventureTest, OpensTheFirstDungeons)
{
    user.adventure.adventureData.dungeonStates = {{31, 2}, {13, 3}};
    load({"1001" + today + "@0@2@1@1:1:11:12_2:5:13@1:901", "1002" + today + "@0@1",
          "1003" + today + "@0@1", "1004" + yesterday + "@0@1"});
    EXPECT_EQ(user.adventure.adventureData.dungeonStates,
              (std::map<unsigned, int>{{11, 1}, {13, 3}, {21, 1}, {31, 2}, {32, 1}}));
}

TEST_F(EventAdventureTest, AClearedAreaBringsTheNextOne)
{
    user.adventure.adventureData.dungeonStates = {{42, 3}, {52, 3}};
    load({"1005" + today + "@0@3@0@1", "1004" + today + "@0@1"});
    EXPECT_EQ(listed(), (Ids{1004, 1005, 1006}));
    EXPECT_EQ(events.getEventData(1006).window.end, kNow);
    EXPECT_TRUE(events.getEventData(1005).ranking);  // has a row of its own

    load({"1004" + yesterday + "@0@3@0@1@1" + today});  // only the trade is open
    EXPECT_EQ(listed(), Ids{1004});
}

TEST_F(EventAdventureTest, AClearedAreaDoesntHideTheNextOnesTrade)
{
    user.adventure.adventureData.dungeonStates = {{42, 3}};
    const std::string cleared = "1004" + today + "@0@1";
    const std::string next = "1005" + yesterday + "@0@3@0@1@1" + today;
    for (const auto& rows : {std::vector{cleared, next}, {next, cleared}}) {
        load(rows);
        EXPECT_TRUE(events.getEventData(1005).trade);
    }
}

TEST_F(EventAdventureTest, WithoutEventsThereIsNothingToWaitFor)
{
    load({});
    EXPECT_TRUE(told(kEntry).empty());
    EXPECT_TRUE(events.checkEventAllRequestData(user, kNow));
    EXPECT_TRUE(told(kEntry).empty());
}

TEST_F(EventAdventureTest, PointsBuyThings)
{
    setReply("/user_event_ranking/get_tradelist.php",
             "1,9@200101@100@1@0@2026-05-10 12:30:00,3@204@5000@4@1@2026-05-10 12:30:00");
    events.createEventAdventureTradeData(12);
    ASSERT_TRUE(stepUntil([this] { return events.checkEventAdventureTradeData(); }));
    ASSERT_EQ(events.trades().size(), 2u);
    EXPECT_EQ(events.trades()[1].price, 5000);
    EXPECT_EQ(events.trades()[1].listId, 4);

    events.createEventAdventureTradeData(12);  // at the next visit
    ASSERT_TRUE(stepUntil([this] { return events.checkEventAdventureTradeData(); }));
    EXPECT_EQ(events.trades().size(), 2u);
}

// Which campaigns the home screen and the footer announce.
TEST_F(EventAdventureTest, CampaignsCountWhereThePlayerCanGo)
{
    GameData& game = GameData::getInstance();
    setReply(kList, "1,1,1001@2000-01-01 00:00:00@2037-01-01 00:00:00@0@1");
    game.events.createEventData();
    ASSERT_TRUE(stepUntil([&] { return game.events.checkEventAllRequestData(user, kNow); }));

    const auto campaignIn = [&game](unsigned area) {
        game.settings.adventureSetting = {};
        game.settings.adventureSetting.tables[4][area] = 50;
    };
    campaignIn(1001);
    EXPECT_TRUE(game.getEventCampaignFlg(user));
    EXPECT_FALSE(game.getAdventureCampaignFlg(user));
    campaignIn(1002);
    EXPECT_FALSE(game.getEventCampaignFlg(user));
    EXPECT_FALSE(game.getAdventureCampaignFlg(user));
    user.adventure.adventureData.dungeonStates[22] = 2;
    EXPECT_TRUE(game.getAdventureCampaignFlg(user));
}

// --- All events

TEST_F(EventAdventureTest, TheDeviceKeepsWhatWasSaid)
{
    setReply("/event_adventure/all_list.php",
             "1,2,2026-05-10 12:30:00$1002_1003@1,"
             "2026-05-10 12:30:00$1001_1001@2@1@1:2:11:12@1:901$2026-05-10 12++30++00");
    // A talk is requested again when its cached copy is older than the date in the list.
    for (const auto& [since, asks] : {std::pair{0, 2u}, {0, 0u}, {-1, 2u}}) {
        for (const char* file : {"eventTime1002.dat", "eventTime901.dat"}) {
            std::int32_t time = 0;
            if (CPPMyStd::readRecord(file, time)) CPPMyStd::writeRecord(file, time + since);
        }
        EventArchive all;
        all.createEventDataDamy();
        ASSERT_TRUE(stepUntil([&all] { return all.checkEventAllRequestDataDamy(); }));
        EXPECT_EQ(told(kTalk).size(), asks);
        EXPECT_EQ(all.getEventDialogData(901, 1).size(), 1u);
        EXPECT_EQ(all.records().at(1002).eventAreaIds, (Ids{1002, 1003}));
        EXPECT_EQ(all.records().at(1001).seriesStages.at(1).talks, Ids{901});
    }
}

TEST_F(EventAdventureTest, ATalkThatTheServerLacksYetIsAskedForAgain)
{
    setReply("/event_adventure/all_list.php", "1,1,2026-05-10 12:30:00$1002_1002@1");
    for (const auto& [reply, lines] : {std::pair{"1", 0u}, {"1,", 0u}, {"1,1@0@10_2@1@A", 1u}}) {
        setReply(kTalk, reply);
        EventArchive all;
        for (int visit = 0; visit < 2; ++visit) {
            all.createEventDataDamy();
            ASSERT_TRUE(stepUntil([&all] { return all.checkEventAllRequestDataDamy(); }));
        }
        EXPECT_EQ(all.getEventDialogData(1002, 1).size(), lines) << reply;
        EXPECT_EQ(told(kTalk).size(), 1u) << reply;
    }
}

// The device's copy writes "$$" for a comma.
TEST_F(EventAdventureTest, ATalkMayBeAboutDollars)
{
    setReply("/event_adventure/all_list.php", "1,1,2026-05-10 12:30:00$1002_1002@1");
    for (const auto& [text, asks] : {std::pair{"$5", 1u}, {"5$", 2u}, {"$$", 2u}}) {
        setReply(kTalk, "1,1@0@10_2@1@" + std::string(text) + ",2@0@10_2@1@A");
        std::filesystem::remove(folder + "eventTime1002.dat");
        for (int visit = 0; visit < 2; ++visit) {
            EventArchive all;
            all.createEventDataDamy();
            ASSERT_TRUE(stepUntil([&all] { return all.checkEventAllRequestDataDamy(); }));
            ASSERT_EQ(all.getEventDialogData(1002, 1).size(), 1u) << text;
            EXPECT_EQ(all.getEventDialogData(1002, 1)[0].text, text);
            EXPECT_EQ(all.getEventDialogData(1002, 2).size(), 1u) << text;
        }
        EXPECT_EQ(told(kTalk).size(), asks) << text;
    }
}

TEST_F(EventAdventureTest, ATalkThatNeverCameIsAskedForAgain)
{
    setReply("/event_adventure/all_list.php", "1,1,2026-05-10 12:30:00$1002_1002@1");
    setReply(kTalk, "", 500);
    EventArchive all;
    all.createEventDataDamy();
    ASSERT_TRUE(stepUntil([&all] {
        all.checkEventAllRequestDataDamy();
        return !all.records().empty();
    }));
    waitForReplies();
    EXPECT_FALSE(all.checkEventAllRequestDataDamy());
    EXPECT_EQ(CPPMyStd::getFileSize("eventTime1002.dat"), -2);
}
