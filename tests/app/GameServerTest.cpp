#include "app/GameServer.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <memory>

#include "tests/engine/TempFolder.h"

// This test hangs if the server's process doesn't notice that the game has let go of it.
TEST(GameServerTest, ServesAsLongAsItIsThere)
{
    const TempFolder folder;
    auto server = std::make_unique<app::GameServer>(folder + "the game's server", "new", 1);
    httplib::Client client("http://" + server->address());
    const auto reply = client.Post("/user_setting/select.php", "own_id=7&column_no=5", "");
    ASSERT_TRUE(reply);
    EXPECT_EQ(reply->body, "1,1,1");
    server = nullptr;
    EXPECT_FALSE(client.Get("/"));
}
