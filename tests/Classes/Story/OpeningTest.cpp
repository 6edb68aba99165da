#include "GameLibs/GameData/Places.h"
#include "tests/Classes/Story/StoryGame.h"

namespace {

TEST(OpeningTest, ANewPlayerSeesFivePagesAndIsAskedForAName)
{
    StoryGame game({.player = "new", .opening = true});
    game.start();
    EXPECT_EQ(game.place(), place::kOpening);
    EXPECT_FALSE(game.hasHeaderAndFooter());
    for (const char* message : {"1_4", "2_6", "3_6", "4_2", "5_5"}) {
        game.waitForMessage(std::string("Opening_") + message);
    }
    game.waitFor(place::kInputName);
    game.step(30);
    EXPECT_TRUE(game.hasHeaderAndFooter());
    game.expectStageAtTop();
    game.shot("opening-naming");
}

TEST(OpeningTest, IsNotShownAgainAfterAKill)
{
    StoryGame game({.player = "new", .opening = true});
    game.start();
    game.touchUntil("Opening_2_1");
    game.start();
    EXPECT_EQ(game.place(), place::kInputName);
}

TEST(OpeningTest, TheHerosEntranceCannotBeTouchedAway)
{
    for (const bool isReplay : {false, true}) {
        SCOPED_TRACE(isReplay);
        StoryGame game({.player = isReplay ? "veteran" : "new", .opening = true});
        game.start();
        if (isReplay) game.replay(place::kOpeningPage);
        game.touchUntil("Opening_5_1");
        game.tap(game.kAnywhere);
        game.step(70);
        game.tap(game.kAnywhere);
        EXPECT_FALSE(game.message("Opening_5_3"));
        // On the first launch the second message waits, still transparent.
        EXPECT_EQ(game.message("Opening_5_2") != nullptr, isReplay);
        game.step(25);
        EXPECT_TRUE(game.message("Opening_5_2"));
        game.tap(game.kAnywhere);
        EXPECT_TRUE(game.message("Opening_5_3"));
    }
}

TEST(OpeningTest, AnEarlySkipWaitsForTheFadeIn)
{
    StoryGame game({.player = "new", .opening = true});
    game.launch();
    game.tap("t_TouchStart.png");
    game.waitForMessage("Opening_1_1");
    const int presses = game.heard(sound::kPress);
    game.tap(game.find("skipButton.png"));
    EXPECT_FALSE(game.sees("skipButton.png"));
    EXPECT_EQ(game.heard(sound::kPress), presses + 1);
    game.step(45);
    EXPECT_EQ(game.place(), place::kOpening);
    game.step(20);
    EXPECT_EQ(GameData::getInstance().requested, place::kInputName);
    game.waitFor(place::kInputName);
}

}  // namespace
