#include "GameLibs/Core/DownloadResources.h"

#include <zip.h>

#include <cstring>
#include <filesystem>
#include <set>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/WorkerThread.h"
#include "engine/Clock.h"
#include "tests/GameLibs/ServerStage.h"

namespace {

using Names = std::vector<std::string>;

class DownloadResourcesTest : public ServerStage
{
protected:
    void SetUp() override
    {
        ServerStage::SetUp();
        engine::files::makeFolder(folder + "image");  // as the Java part would
        publish("download", "");
        publish("update", "");
    }

    void TearDown() override
    {
        engine::gameClock().followRealTime();
        ServerStage::TearDown();
    }

    // Puts a list on the server, with files whose content is their own name.
    void publish(const std::string& kind, const std::string& list)
    {
        const std::string path = "/resource/" + kind + "/";
        for (const std::string_view name : CPPMyStd::split(list, "\n")) {
            setReply(path + std::string(name), std::string(name));
        }
        setReply(path + kind + ".txt", list);
    }

    // Runs a whole pass, and returns the files that it has requested.
    Names pass()
    {
        asked();
        EXPECT_TRUE(stepUntil([this] { return resources.checkComplete(); }));
        Names names;
        for (const Asked& request : asked()) {
            const std::string name = request.path.substr(strlen("/resource/"));
            if (!name.ends_with(".txt")) names.push_back(name);
        }
        return names;
    }

    static std::string archive(const std::vector<std::pair<std::string, std::string>>& entries)
    {
        const TempFolder own;
        const std::string path = own + "made.zip";
        zip_t* const zip = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
        for (const auto& [name, content] : entries) {
            zip_file_add(zip, name.c_str(),
                         zip_source_buffer(zip, content.data(), content.size(), 0), 0);
        }
        zip_close(zip);
        return *engine::files::read(path);
    }

    DownloadResources resources;
};

}  // namespace

TEST_F(DownloadResourcesTest, FetchesDownloadsOnceAndUpdatesFromTheFirstChange)
{
    publish("download", "image/a.png\n\nimage/b.png");
    publish("update", "image/1.png\nimage/2.png\nimage/3.png\n");
    EXPECT_EQ(pass(), (Names{"download/image/a.png", "download/image/b.png", "update/image/1.png",
                             "update/image/2.png", "update/image/3.png"}));
    EXPECT_EQ(CPPMyStd::readFile("image/b.png"), "image/b.png");
    EXPECT_EQ(CPPMyStd::readFile("download.txt"), "image/a.png\nimage/b.png\n");
    EXPECT_EQ(pass(), Names{});

    publish("download", "image/c.png\nimage/b.png\n");
    publish("update", "image/1.png\nimage/4.png\nimage/3.png\n");
    EXPECT_EQ(pass(), (Names{"download/image/c.png", "update/image/4.png", "update/image/3.png"}));
    EXPECT_EQ(CPPMyStd::readFile("download.txt"), "image/b.png\nimage/c.png\n");
    EXPECT_EQ(CPPMyStd::readFile("update.txt"), "image/1.png\nimage/4.png\nimage/3.png\n");
    EXPECT_GT(CPPMyStd::getFileSize("image/a.png"), 0);

    // A name that is repeated at the end of the update list tells of a new version.
    publish("update", "image/1.png\nimage/4.png\nimage/3.png\nimage/1.png\n");
    EXPECT_EQ(pass(), Names{"update/image/1.png"});
    EXPECT_EQ(pass(), Names{});
}

TEST_F(DownloadResourcesTest, AsksAgainASecondLaterForWhatFails)
{
    engine::gameClock().replayFrom(0);
    publish("update", "image/1.png\nimage/2.png\n");
    setReply("/resource/update/image/1.png", "busy", 503);
    const auto reachesSecond = [this] {
        resources.checkComplete();
        return resources.progress().done == 2;
    };
    for (int i = 0; i < 3 * engine::kStepsPerSecond; ++i) {
        ASSERT_FALSE(reachesSecond());
        steps(1);
    }
    EXPECT_EQ(asked().size(), 5u);  // two lists, then the file once a second

    setReply("/resource/update/image/1.png", "here");
    EXPECT_TRUE(stepUntil(reachesSecond));
}

TEST_F(DownloadResourcesTest, AFileThatStaysMissingWaitsForRetry)
{
    const struct
    {
        int status;
        std::string body;
        std::size_t times;  // until the player is told
    } refusals[] = {{404, "", 3}, {503, "busy", 10}, {200, "<html>Log in here", 10}};
    engine::gameClock().replayFrom(0);
    publish("download", "image/a.png\n");
    for (const auto& [status, body, times] : refusals) {
        above.shown.clear();
        std::filesystem::remove(folder + "image/a.png");
        std::filesystem::remove(folder + "download.txt");
        asked();
        setReply("/resource/download/image/a.png", body, status);
        for (int i = 0; i < 20 * engine::kStepsPerSecond; ++i) {
            ASSERT_FALSE(resources.checkComplete());
            steps(1);
        }
        EXPECT_EQ(above.shown, (std::vector<Above::Shown>{{Notice::ConnectError, status, ""}}));
        EXPECT_EQ(asked().size(), 1 + times) << status;  // the list, and then the file

        setReply("/resource/download/image/a.png", "here");
        link.connectRetry();
        EXPECT_EQ(pass(), Names{"download/image/a.png"});
    }
}

TEST_F(DownloadResourcesTest, NamesMayHoldBlanksAndJapanese)
{
    publish("download", "image/a b.png\nimage/絵.png\n");
    EXPECT_EQ(pass(), (Names{"download/image/a b.png", "download/image/絵.png"}));
    EXPECT_EQ(CPPMyStd::readFile("image/a b.png"), "image/a b.png");
    EXPECT_TRUE(HttpConnection::createURL("/a b.php?x=%2C&y=1").ends_with("/a%20b.php?x=%2C&y=1"));
}

TEST_F(DownloadResourcesTest, AListMayComeFromAnEditorOfWindows)
{
    publish("download", "image/effect.zip\nimage/a.png\n");
    setReply("/resource/download/download.txt", "\xEF\xBB\xBFimage/effect.zip\r\nimage/a.png\r\n");
    setReply("/resource/download/image/effect.zip",
             archive({{"effect/list.txt", "image/1.png\r\n"}, {"effect/image/1.png", "one"}}));
    EXPECT_EQ(pass(), (Names{"download/image/effect.zip", "download/image/a.png"}));
    EXPECT_EQ(CPPMyStd::readFile("image/1.png"), "one");
    EXPECT_EQ(CPPMyStd::readFile("download.txt"), "image/effect.zip\nimage/a.png\n");
}

TEST_F(DownloadResourcesTest, GoesOnWithoutWhatTheDeviceCantKeep)
{
    publish("download", "image/a.png\nimage/b.png\n");
    publish("update", "image/1.png\nimage/2.png\nimage/3.png\n");
    for (const char* name : {"image/a.png", "image/2.png"}) {
        engine::files::makeFolder(folder + name);  // a folder of that name makes the write fail
    }
    EXPECT_EQ(pass().size(), 5u);
    for (const char* name : {"image/a.png", "image/2.png"}) {
        std::filesystem::remove(folder + name);
    }
    EXPECT_EQ(pass(), (Names{"download/image/a.png", "update/image/2.png", "update/image/3.png"}));
    EXPECT_EQ(pass(), Names{});
}

TEST_F(DownloadResourcesTest, AHotspotsPageIsNoFile)
{
    publish("download", "image/a.png\n");
    for (const std::string name : {"download.txt", "image/a.png"}) {
        const std::string path = "/resource/download/" + name;
        const std::string content = name.ends_with("txt") ? "image/a.png\n" : "picture";
        setReply(path, [=, this](const auto&, httplib::Response& reply) {
            reply.set_content("\n<!DOCTYPE HTML>\n<title>Log in here</title>", "text/html");
            setReply(path, content);  // the next time
        });
    }
    EXPECT_EQ(pass(), (Names{"download/image/a.png", "download/image/a.png"}));
    EXPECT_EQ(CPPMyStd::readFile("image/a.png"), "picture");
}

TEST_F(DownloadResourcesTest, OnlyATableMayBeginWithAComment)
{
    publish("download", "image/a.png\nimage/stages.csv\n");
    setReply("/resource/download/image/stages.csv", "<!-- stages -->1@2");
    setReply("/resource/download/image/a.png", [this](const auto&, httplib::Response& reply) {
        reply.set_content("<!-- Log in here -->", "text/html");
        setReply("/resource/download/image/a.png", "picture");  // the next time
    });
    EXPECT_EQ(pass(),
              (Names{"download/image/a.png", "download/image/a.png", "download/image/stages.csv"}));
    EXPECT_EQ(CPPMyStd::readFile("image/a.png"), "picture");
    EXPECT_EQ(CPPMyStd::readFile("image/stages.csv"), "<!-- stages -->1@2");
}

TEST_F(DownloadResourcesTest, AKilledGameGoesOnWhereItWas)
{
    publish("download", "image/a.png\nimage/b.png\nimage/c.png\n");
    publish("update", "image/1.png\n");
    DownloadResources killed;
    ASSERT_TRUE(stepUntil([&] {
        killed.checkComplete();
        return killed.progress() == DownloadResources::Progress{"", 3, 3};
    }));
    CPPMyStd::appendFile("download.txt", "image/c");  // half a line
    const Names fetched = pass();  // the last request of the killed game may be among them
    EXPECT_EQ(std::set(fetched.begin(), fetched.end()),
              (std::set<std::string>{"download/image/c.png", "update/image/1.png"}));
    EXPECT_EQ(CPPMyStd::readFile("download.txt"), "image/a.png\nimage/b.png\nimage/c.png\n");
}

TEST_F(DownloadResourcesTest, UnpacksArchives)
{
    publish("download",
            "image/effect.zip\nimage/torn.zip\nimage/bare.zip\nimage/no.zip\nimage/zip.png\n");
    setReply("/resource/download/image/effect.zip",
             archive({{"effect/list.txt", "image/1.png\n\nimage/empty\nimage/folder/\n"},
                      {"effect/image/1.png", "one"},
                      {"effect/image/empty", ""}}));
    setReply(
        "/resource/download/image/torn.zip",
        archive({{"torn/list.txt", "image/none.png\nimage/2.png\n"}, {"torn/image/2.png", "two"}}));
    setReply("/resource/download/image/bare.zip", archive({{"bare/image/3.png", "three"}}));
    EXPECT_EQ(pass().size(), 5u);
    EXPECT_EQ(CPPMyStd::readFile("image/1.png"), "one");
    EXPECT_EQ(CPPMyStd::readFile("image/2.png"), "two");
    EXPECT_LT(CPPMyStd::getFileSize("image/effect.zip"), 0);
    // These may be corrected: one can't be opened, the other has no list.
    EXPECT_EQ(pass(), (Names{"download/image/bare.zip", "download/image/no.zip"}));
}

TEST_F(DownloadResourcesTest, AnArchiveWithAnUnwritableEntryIsFetchedAgain)
{
    publish("download", "effect.zip");
    setReply("/resource/download/effect.zip",
             archive({{"effect/list.txt", "image/1.png\nimage/2.png"},
                      {"effect/image/1.png", "one"},
                      {"effect/image/2.png", "two"}}));
    engine::files::makeFolder(folder + "image/1.png");  // makes the write fail
    pass();
    EXPECT_EQ(CPPMyStd::readFile("image/2.png"), "two");
    std::filesystem::remove(folder + "image/1.png");
    EXPECT_EQ(pass(), Names{"download/effect.zip"});
    EXPECT_EQ(CPPMyStd::readFile("image/1.png"), "one");
}

TEST_F(DownloadResourcesTest, WritesNothingButResources)
{
    const std::string hostile = "../out.png\n/out.png\nimage/../../out.png\n3.dat\n./3.dat\n" +
                                std::string("3.dat\0.png\n", 11) +
                                "update.txt\n3.dat/a.png\n.\nimage/\nimage/.\n" +
                                "3.dat.new/a.png\nimage/104.png/a.png\n";
    CPPMyStd::writeFile("3.dat", "id");
    publish("update", hostile + "image/1.png");
    publish("download", "effect.zip");
    setReply("/resource/download/effect.zip", archive({{"effect/list.txt", hostile},
                                                       {"effect/../out.png", "x"},
                                                       {"effect/3.dat", "x"},
                                                       {"effect/3.dat.new/a.png", "x"}}));
    EXPECT_EQ(pass(), (Names{"download/effect.zip", "update/image/1.png"}));
    EXPECT_EQ(CPPMyStd::readFile("3.dat"), "id");
    EXPECT_EQ(CPPMyStd::readFile("update.txt"), "image/1.png\n");
    EXPECT_EQ(CPPMyStd::readFile("download.txt"), "effect.zip\n");
    EXPECT_FALSE(std::filesystem::exists(folder + "../out.png"));
    EXPECT_FALSE(std::filesystem::exists(folder + "3.dat.new"));
}

TEST_F(DownloadResourcesTest, AFileMakesWayForAFolder)
{
    publish("update", "image/character\n");
    pass();
    EXPECT_GT(CPPMyStd::getFileSize("image/character"), 0);
    publish("update", "image/character/1.png\n");
    pass();
    EXPECT_LT(CPPMyStd::getFileSize("image/character"), 0);
}

TEST_F(DownloadResourcesTest, WorksBesideTheMainThread)
{
    struct Loader : WorkerThreadBaseEx
    {
        explicit Loader(DownloadResources& resources) : resources(resources) {}
        bool threadUpdate() override { return resources.checkComplete(); }
        DownloadResources& resources;
    } worker(resources);
    publish("download", "image/a.png\nimage/b.png");
    {
        const WorkerThreadEx brokenOff(worker);
        EXPECT_TRUE(stepUntil([this] { return resources.progress().total == 2; }));
    }
    engine::http::cancelAll();
    resources.loadAfresh();
    const WorkerThreadEx loader(worker);
    EXPECT_TRUE(stepUntil([&] { return loader.hasEnded(); }));
    EXPECT_EQ(CPPMyStd::readFile("download.txt"), "image/a.png\nimage/b.png\n");
    EXPECT_EQ(resources.progress(), DownloadResources::Progress());
}
