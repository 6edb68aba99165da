#include <chrono>
#include <filesystem>
#include <thread>

#include "Classes/Startup/StartupScene.h"
#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/Core/Server.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Files.h"
#include "standin/server/Server.h"
#include "tests/engine/Stage.h"

using namespace engine;

namespace {

// The whole game, from the title on, with its own server.
class TourTest : public Stage
{
protected:
    void SetUp() override
    {
        Stage::SetUp();
        folder = testing::TempDir() + "tour" + std::to_string(getpid()) + "/";
        files::makeFolder(folder);
        files::setWritableFolder(folder);
        files::setResourceFolders({RESOURCES_FOLDER});
        files::setSearchPaths({"hd"});
        display().setContentScale(2);
        setServerHost(server.address());
        // Folders for downloads are made by the Java part, which isn't here.
        for (const char* list :
             {"/resource/download/download.txt", "/resource/update/update.txt"}) {
            server.spoil(list, {.body = ""});
        }
    }
    void TearDown() override
    {
        director().reset();
        HttpConnection::getInstance().forgetFailed();
        UserData::delInstance();
        MasterData::delInstance();
        GameData::delInstance();
        std::filesystem::remove_all(folder);
        Stage::TearDown();
    }

    template <class Condition>
    static bool stepUntil(Condition condition)
    {
        const auto limit = std::chrono::steady_clock::now() + std::chrono::seconds(60);
        while (!condition()) {
            if (std::chrono::steady_clock::now() > limit) return false;
            steps(1);
            std::this_thread::sleep_for(std::chrono::microseconds(100));
        }
        return true;
    }

    static void tap(Vec place)
    {
        director().fingerDown(0, place);
        director().fingerUp(0, place);
    }

    standin::Server server;
    std::string folder;
};

}  // namespace

// Through all scene numbers, among them those that nothing has, and back to the title.
TEST_F(TourTest, LeavesNothingBehind)
{
    constexpr Vec kStartButton{160, 72};
    std::vector<int> nodes;
    director().replace(StartupScene::create());
    for (int round = 0; round < 3; ++round) {
        steps(2);
        nodes.push_back(Node::count());
        tap(kStartButton);
        const auto game = []() -> GameData& { return GameData::getInstance(); };
        ASSERT_TRUE(stepUntil([&] { return game().requested == GameData::kHome; }));
        for (int scene = -1; scene <= 13; ++scene) {
            game().requestScene({scene, 0});
            ASSERT_TRUE(stepUntil([&] {
                const bool waits = game().requested.scene > 8 || !game().footerButtonsEnabled;
                return game().requestsOpen && !waits;
            })) << scene;
        }
        game().requestScene(GameData::kTitle);
        const Node* const root = director().scene();
        ASSERT_TRUE(stepUntil([&] { return director().scene() != root; }));
    }
    EXPECT_EQ(nodes[2], nodes[1]);
}
