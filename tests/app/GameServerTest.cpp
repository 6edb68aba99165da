#include "app/GameServer.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <memory>

// Its program only ends when it sees that nobody listens any more: otherwise this test hangs.
TEST(GameServerTest, ServesAsLongAsItIsThere)
{
    auto server =
        std::make_unique<app::GameServer>(testing::TempDir() + "the game's server", "new", 1);
    httplib::Client client("http://" + server->address());
    const auto answer = client.Post("/user_setting/select.php", "own_id=7&column_no=5", "");
    ASSERT_TRUE(answer);
    EXPECT_EQ(answer->body, "1,1,1");
    server = nullptr;
    EXPECT_FALSE(client.Get("/"));
}
