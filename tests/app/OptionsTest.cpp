#include "app/Options.h"

#include <gtest/gtest.h>

TEST(OptionsTest, ReadsWhatIsAskedFor)
{
    std::string complaint;
    const auto options = app::readOptions(
        {"--server", "10.0.0.5:8080", "--size", "640x1136", "--headless", "--frames", "60",
         "--clock", "2015-08-01 12:30:00", "--seed", "7", "--taps", "a b.txt"},
        complaint);
    ASSERT_TRUE(options) << complaint;
    EXPECT_EQ(options->server, "10.0.0.5:8080");
    EXPECT_EQ(options->size, (engine::Size{640, 1136}));
    EXPECT_TRUE(options->headless);
    EXPECT_EQ(options->frames, 60);
    EXPECT_EQ(options->seed, 7);
    EXPECT_EQ(options->taps, "a b.txt");
    const std::tm date = *std::localtime(&*options->clock);
    EXPECT_EQ(date.tm_mon, 7);
    EXPECT_EQ(date.tm_hour, 12);
}

TEST(OptionsTest, ComplainsAndListsWhatThereIs)
{
    const std::vector<std::vector<std::string>> wrong = {
        {"--fast"},
        {"--frames"},
        {"--frames", "many"},
        {"--frames", "0"},
        {"--size", "640"},
        {"--size", "640x-1"},
        {"--server", "http://host"},
        {"--server", "host:99999"},
        {"--player", "king"},
        {"--resources", "no such folder"},
        {"--clock", "yesterday"},
    };
    for (const auto& arguments : wrong) {
        std::string complaint;
        EXPECT_FALSE(app::readOptions(arguments, complaint)) << arguments.back();
        EXPECT_NE(complaint.find(arguments.front()), std::string::npos) << complaint;
        EXPECT_NE(complaint.find("--headless"), std::string::npos) << complaint;
    }
}
