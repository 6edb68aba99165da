#include <algorithm>
#include <set>

#include "Classes/Startup/StartupLoadingThread.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/Server.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Files.h"
#include "standin/server/Player.h"
#include "standin/server/Server.h"
#include "tests/GameLibs/ForgetGame.h"
#include "tests/engine/Stage.h"
#include "tests/engine/TempFolder.h"

namespace {

// A new player on a new device, up to the point where the title hands over to the game.
class StartupLoadingTest : public Stage
{
protected:
    void SetUp() override
    {
        Stage::SetUp();
        engine::files::setWritableFolder(folder);
        usePictures(paths::kResources);
        setServerHost(server.address());
        // Folders for downloads are made by the Java part, which isn't here.
        for (const char* list :
             {"/resource/download/download.txt", "/resource/update/update.txt"}) {
            server.spoil(list, {.body = ""});
        }
        DefineData::getInstance().httpConnect();
        ASSERT_TRUE(stepUntil([] { return DefineData::getInstance().checkRequestData(); }));
        ASSERT_FALSE(user.baseInit());
        user.registUserIDPass();
        ASSERT_TRUE(stepUntil([this] { return user.checkRegistUserIDPass(); }));
        GameData::getInstance().loading = true;
    }
    void TearDown() override
    {
        HttpConnection::getInstance().forgetFailed();
        forgetGame();
        Stage::TearDown();
    }

    // Returns each percentage that the loader reports. The player presses Retry now and then.
    std::vector<int> load()
    {
        StartupLoadingThread loading;
        const WorkerThreadEx thread(loading);
        std::vector<int> percents{0};
        int waited = 0;
        EXPECT_TRUE(stepUntil([&] {
            const bool hasEnded = thread.hasEnded();  // first, or the last figure may be missed
            if (loading.percent() != percents.back()) percents.push_back(loading.percent());
            if (++waited % 300 == 0) HttpConnection::getInstance().connectRetry();
            return hasEnded;
        }));
        return percents;
    }

    standin::Server server;
    const TempFolder folder;
    UserData& user = UserData::getInstance();
};

}  // namespace

TEST_F(StartupLoadingTest, LoadsEverything)
{
    const std::vector<int> percents = load();
    EXPECT_TRUE(std::ranges::is_sorted(percents));
    EXPECT_EQ(percents.back(), 100);
    for (const int reached : {12, 36, 56}) {
        EXPECT_TRUE(std::ranges::count(percents, reached)) << reached;
    }
    EXPECT_EQ(user.me.name, "ノワール");
    EXPECT_GE(user.master.areas.find(23).dungeons.size(), 4u);
    EXPECT_EQ(user.adventure.adventureData.clearContinentIds, (std::set<unsigned>{1, 2}));
    const EventAdventure& events = GameData::getInstance().events;
    EXPECT_TRUE(events.records().contains(1001));
    EXPECT_FALSE(events.getEventDialogData(1901, 1).empty());
    EXPECT_GT(user.adventure.dungeonState(10041), 0);
}

TEST_F(StartupLoadingTest, BringsAllThatTheVeteranOwns)
{
    load();
    const standin::Data data{standin::Server::Options().data};
    standin::Player veteran;
    veteran.read(data.table("players/veteran", 0));
    // The ids in a column of one of the veteran's tables.
    const auto ids = [&](const std::string& table, std::size_t column) {
        std::set<unsigned> ids;
        for (const standin::Row& row : veteran.table(table)) {
            ids.insert(static_cast<unsigned>(std::stoul(row.at(column))));
        }
        return ids;
    };
    const auto known = [](const auto& records, auto id) {
        std::set<unsigned> ids;
        std::ranges::transform(records, std::inserter(ids, ids.end()), id);
        return ids;
    };
    const auto key = [](const auto& record) { return record.first; };
    EXPECT_EQ(known(user.monsters.records(), key), ids("monsters", 1));
    EXPECT_EQ(known(user.weapons.records(), key), ids("weapons", 1));
    EXPECT_EQ(user.titles.records(), ids("titles", 1));
    EXPECT_EQ(user.avatars.records(), ids("avatars", 0));
    EXPECT_EQ(user.rareCharacters.records(), ids("heroes", 0));
    EXPECT_EQ(known(user.mail.records(), &UserMailData::id), ids("mails", 1));
    EXPECT_EQ(known(user.unions.applyList(), &_GuestUserData::ownId), ids("applied", 0));
    EXPECT_EQ(user.unions.friendTotal(), std::ssize(ids("allies", 0)));
    EXPECT_EQ(user.unions.appliedCount(), std::ssize(ids("applicants", 0)));
    EXPECT_FALSE(user.unions.others().empty());
    EXPECT_NE(user.unions.friends()[0].presents, kNoWishes);
}

TEST_F(StartupLoadingTest, GoesOnAfterARefusalAndALostReply)
{
    server.spoil("/csv/master_broadcast.php", {.refusal = {"APPPACK_ERROR"}, .times = 1});
    server.spoil("/user_chara/select.php", {.cut = true, .times = 1});
    EXPECT_EQ(load().back(), 100);
    EXPECT_EQ(user.me.level, 85);
    EXPECT_GE(user.master.areas.find(23).dungeons.size(), 4u);
}

// A run in the quest of the skeletons, where the veteran has cleared the first of three stages.
TEST_F(StartupLoadingTest, FetchesTheTalksOfAnInterruptedQuest)
{
    for (const auto& [file, content] : {std::pair{"114514.dat", "1"},
                                        {"11.dat", "1"},
                                        {"13.dat", "9,0,1_0_9_100001:1_0&"},
                                        {"24.dat", "1,101"}}) {
        CPPMyStd::writeFile(file, content);
    }
    EXPECT_EQ(load().back(), 100);
    const auto asked = server.requests("/monsters_quest/dialog.php");
    ASSERT_EQ(asked.size(), 1u);
    EXPECT_NE(asked[0].body.find("&tribe_id=101&difficulty=2&stage=2"), std::string::npos);
    EXPECT_TRUE(user.pictureBook.isLoaded());
}
