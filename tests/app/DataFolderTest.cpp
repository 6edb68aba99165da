#include "app/DataFolder.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "engine/Files.h"

namespace files = engine::files;

TEST(DataFolderTest, TellsWhetherTheGameCanKeepAnything)
{
    const app::DataFolder fresh({.headless = true});
    EXPECT_TRUE(fresh.isWritable());
    const std::string folder = files::writableFolder();
    EXPECT_TRUE(app::DataFolder({.data = folder + "new"}).isWritable());
    ASSERT_TRUE(files::write(folder + "file", ""));
    EXPECT_FALSE(app::DataFolder({.data = folder + "file"}).isWritable());
}

TEST(DataFolderTest, BelongsToOneGameAtATime)
{
    const app::DataFolder fresh({.headless = true});
    const std::string folder = files::writableFolder();
    const app::DataFolder second({.player = "veteran", .data = folder});
    EXPECT_TRUE(second.isInUse());
    EXPECT_FALSE(files::size(folder + "6.dat")) << "the second game has written into it";
    {
        const app::DataFolder first({.data = folder + "other"});
        EXPECT_FALSE(first.isInUse());
    }
    EXPECT_FALSE(app::DataFolder({.data = folder + "other"}).isInUse());
}

TEST(DataFolderTest, EachTemplateAndServerHasItsOwnAndOnlyNewcomersSeeTheOpening)
{
    const app::DataFolder fresh({.headless = true});
    const std::string home = files::writableFolder();
    setenv("XDG_DATA_HOME", home.c_str(), 1);
    const struct
    {
        std::string server;
        std::string player;
        std::string name;
        bool hasSeenOpening;
    } cases[] = {{"", "veteran", "veteran", true},
                 {"", "new", "new", false},
                 {"localhost:8080", "", "localhost:8080", false},
                 {"game.example", "veteran", "game.example", true}};
    for (const auto& [server, player, name, hasSeenOpening] : cases) {
        const app::DataFolder folder({.server = server, .player = player});
        EXPECT_TRUE(
            std::filesystem::equivalent(files::writableFolder(), home + "tarnwick/velnor/" + name));
        EXPECT_EQ(files::read(files::writableFolder() + "6.dat") == std::string(8, '\0'),
                  hasSeenOpening)
            << name;
    }
}
