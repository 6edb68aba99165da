#include <gtest/gtest.h>

#include <set>

#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "tests/Classes/Market/SummonGame.h"

// The summon's presentation, from the start button to the result page.

namespace {

// From the end of the tap on the start button to the frame in which the reveal is set up.
constexpr int kCurtainFrames = 6;
constexpr int kAfterThrow = 45;

// Plays on until the caption shows, and returns how many frames that took. Takes pictures on the
// way.
int watch(SummonGame& game, const std::string& until, const std::string& name,
          const std::set<int>& shots)
{
    game.step(kCurtainFrames);
    int frame = -1;
    while (!game.sees(until) && frame < 2000) {
        game.step();
        if (shots.contains(++frame)) game.shot(name + "-" + std::to_string(1000 + frame));
    }
    return frame;
}

}  // namespace

TEST(SummonAnimationTest, EachRevealHasItsLengthLightAndJingle)
{
    struct Case
    {
        const char* name;
        const char* reply;  // special flag and record
        int frames;
        const char* jingle;
        bool isShared;
        std::set<int> shots;
    };
    const std::set<int> single{42, 58, 84, 112, 117, 180, 250};
    const Case cases[] = {
        {"normal", "0,101@11@0", kAfterThrow + 265, music::kSummonedNormal, false, single},
        {"rare", "0,122@31@0", kAfterThrow + 265, music::kSummonedRare, false, {112, 250}},
        {"high", "0,143@17@0", kAfterThrow + 265, music::kSummonedHighRare, false, {112, 250}},
        {"ultra", "0,166@44@0", kAfterThrow + 265, music::kSummonedSuperRare, true, single},
        {"mutation", "0,189@23@1", kAfterThrow + 305, music::kSummonedSuperRare, true, {232, 252}},
        {"special",
         "1,105@14@0",
         784,
         music::kSummonedSuperRare,
         true,
         {100, 226, 393, 505, 535, 545, 622, 745}},
        {"special-mutation", "1,229@27@1", 824, music::kSummonedHighRare, false, {535, 725}},
    };
    SummonGame game;
    game.record.clear("items");
    game.enter();
    game.tap("魔王石召喚");
    for (const Case& one : cases) {
        SCOPED_TRACE(one.name);
        game.server.spoil(SummonGame::kDraw,
                          {.body = std::string("1,,1,") + one.reply + ",0,0,1,0@1@"});
        const int jingles = game.heard(one.jingle);
        game.tap("1回召喚");
        game.waitFor("召喚する！");
        game.step(100);  // the curtain waits for the player
        if (&one == cases) game.shot("intro");
        game.pressStart();
        EXPECT_EQ(watch(game, "もう一回", one.name, one.shots), one.frames);
        EXPECT_EQ(game.heard(one.jingle), jingles + 1);
        EXPECT_EQ(game.sees("buttonRareFeed.png") > 0, one.isShared);
        game.tap("もう一回");
    }
}

TEST(SummonAnimationTest, ATenPullEndsInAListThatATouchCutsShort)
{
    SummonGame game;
    game.offerOnly("102:2_143:2_166:1_224:1_261:2");
    game.enter();
    game.tap("魔王石召喚");
    game.tap("11回召喚");
    game.pressStart();
    EXPECT_EQ(watch(game, "popupBg.png", "eleven", {48, 108, 116, 186, 215, 280}),
              kAfterThrow + 280);
    EXPECT_EQ(ViewAnime::getInstance()->characters().size(), 3u + 11u);
    game.step(24);
    game.shot("eleven-list");
    game.step(35);
    EXPECT_FALSE(game.sees("もう一回"));
    game.step();
    EXPECT_FALSE(game.sees("buttonRareFeed.png"));
    EXPECT_TRUE(game.sees("もう一回"));

    game.tap("もう一回");
    game.tap("11回召喚");
    game.pressStart();
    game.step(100);
    game.tap(engine::Vec{160, 200});  // changes nothing during the reveal
    game.waitFor("popupBg.png");
    game.tap(engine::Vec{160, 200});
    EXPECT_TRUE(game.sees("もう一回"));
    EXPECT_EQ(game.icons(), 11);
}
