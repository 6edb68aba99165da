#include "standin/server/Data.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "standin/server/Server.h"

namespace fs = std::filesystem;

// The tables of the game as we play it: nothing in them breaks a reply, or has no meaning.
TEST(DataTest, CanBeSent)
{
    const fs::path folder = standin::Server::Options().data;
    const standin::Data data(folder);
    testing::internal::CaptureStderr();
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        const fs::path file = entry.path().lexically_relative(folder);
        if (entry.is_regular_file()) data.table(file.parent_path() / file.stem(), 0);
    }
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
}

TEST(DataTest, HasEverySetting)
{
    const standin::Data data(standin::Server::Options().data);
    for (int kind = 0; kind <= 24; ++kind) {
        EXPECT_EQ(data.table("settings/" + std::to_string(kind), 0).empty(), kind == 19) << kind;
    }
}
