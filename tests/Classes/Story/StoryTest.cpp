#include <map>
#include <set>

#include "Classes/PictureBook/TalkRules.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/Families.h"
#include "GameLibs/UserData/Rules/AdventureRules.h"
#include "tests/Classes/Story/StoryGame.h"

using namespace engine;

namespace {

// --- The ways into a scene and out of it

void clearForTheFirstTime(StoryGame& game, unsigned dungeon)
{
    game.record.set("dungeons", {standin::kKey, dungeon}, standin::ownDungeon::kState, 1);
    game.start();
    game.enter(dungeon);
    game.winRun();
    game.passExperience();
    game.passTreasures();
    game.waitFor(place::kBattleResultBonus);
    game.tap("次へ");
}

float backgroundScale(const StoryGame& game)
{
    return game.nodes("landBg1_1.png").at(0)->parent()->scaleX();
}

TEST(StoryTest, AFirstClearIsFollowedByItsSceneItsTalkAndTheList)
{
    StoryGame game;
    clearForTheFirstTime(game, 20);
    game.waitForMessage("Episode1_1_1");
    const int homeMusic = game.heard(music::kHome);
    game.step(100);
    EXPECT_FALSE(game.hasHeaderAndFooter());
    EXPECT_NEAR(backgroundScale(game), 1.1f, 0.01f);

    game.tap("skipButton.png");
    game.waitFor(place::kAdventureDialog);
    game.step(30);
    game.shot("story-talk");
    game.expectStageAtTop();
    EXPECT_EQ(game.heard(music::kHome), homeMusic + 1);
    game.tap("skipButton.png");
    game.waitFor(place::kAreaSelect);
    EXPECT_TRUE(game.hasHeaderAndFooter());
    EXPECT_EQ(backgroundScale(game), 1);
}

TEST(StoryTest, AChapterOpensOverTheClosedCurtainAndLeadsToTheDungeons)
{
    StoryGame game;
    game.start(place::kContinentSelect);
    game.tap("草の海");
    game.tap("かざぐるまの村");
    game.step(60);
    EXPECT_TRUE(game.message("Opening2_1_1"));
    EXPECT_EQ(game.stage().curtain(), Curtain::Closed);
    game.shot("story-title");

    game.touchUntil("Opening2_4_4");
    game.waitFor(place::kDungeonSelect);
    game.step(20);
    game.shot("story-list");
    EXPECT_TRUE(game.sees("麦わらの小道"));
    EXPECT_TRUE(game.hasHeaderAndFooter());
    game.expectStageAtTop();
}

TEST(StoryTest, ASkippedReplayLeavesNeitherLightNorDarkness)
{
    StoryGame game;
    game.start();
    const auto sheets = [&] {
        return std::ranges::count_if(game.stage().children(), [](const Ref<Node>& child) {
            return dynamic_cast<ColorLayer*>(child.get()) && child->opacity() == 255;
        });
    };
    const auto plain = sheets();
    for (const auto& [scene, message] : {std::pair{place::kEpisode3of6, "Episode3of6_6_1"},
                                         {place::kEpisode4of5, "Episode4of5_5_3"}}) {
        SCOPED_TRACE(message);
        game.replay(scene);
        game.touchUntil(message);
        game.waitUntil([&] { return sheets() > plain && !game.sees("filter.png"); }, 500);
        game.tap("skipButton.png");
        game.waitFor(place::kBookMovie);
        EXPECT_EQ(sheets(), plain);
        EXPECT_EQ(game.stage().landed(Character::Bomb), CharacterStage::Landed::No);
        EXPECT_FALSE(GameData::getInstance().storyReplay);
        game.expectStageAtTop();
    }
}

// --- Acts

TEST(StoryTest, ALateActStaysOnItsPage)
{
    constexpr int kOvertaker = 80;
    StoryGame game;
    game.start();
    for (const bool hurries : {false, true}) {
        game.replay(place::kEpisode2of5);
        game.touchUntil(hurries ? "Episode2of5_3_1" : "Episode2of5_2_1");
        game.step(100);
        EXPECT_EQ(game.stage().getCharaData(kOvertaker) != nullptr, !hurries);
        game.tap("skipButton.png");
        game.waitFor(place::kBookMovie);
    }
}

TEST(StoryTest, TheCrowdWalksOnAfterItHasCheered)
{
    StoryGame game;
    game.start();
    game.replay(place::kEpilogue2);
    game.touchUntil("Epilogue2_2_1");
    std::map<const Character*, int> before;
    int restarts = 0;
    for (int frame = 0; frame < 500; ++frame) {
        game.step();
        for (const Character* const walker : game.stage().characters()) {
            const float x = walker->position().x;
            const int motion = walker->motion();
            ASSERT_TRUE(x >= -180 && x <= 60) << x;
            restarts += motion == Motion::Walk && before[walker] == Motion::Cheer;
            before[walker] = motion;
        }
    }
    EXPECT_GT(restarts, 3);
}

// --- All scenes

TEST(StoryTest, EverySceneHasItsTitleBackgroundsAndWeapons)
{
    StoryGame game;
    game.start();
    for (const story::Script& script : story::allScripts()) {
        SCOPED_TRACE(script.stem);
        EXPECT_EQ(std::ranges::count(allMovies(), script.place, &Movie::scene), 1);
        EXPECT_NE(openingText(std::to_string(script.place.subScreen)), "");
        for (const story::Page& page : script.pages) {
            if (page.background) game.stage().resetBg(*page.background);
            // The stage's lower edge goes with its background.
            EXPECT_TRUE(game.sees("animationDecoration.png")) << page.background->id;
            for (const story::Role& role : page.cast) {
                const unsigned weapon = role.actor.weapon;
                EXPECT_TRUE(weapon == 0 || findPicture(kWeaponInHand, weapon)) << weapon;
            }
        }
    }
}

// From the veteran's last dungeon on, each clear opens a dungeon that the lists show.
TEST(StoryTest, TheWorldLeadsToEveryScene)
{
    StoryGame game;
    game.start();
    const MasterData& master = game.user().master;
    std::set<unsigned> reached;
    for (unsigned id = 1203; id != 0; id = master.dungeons.find(id).nextDungeon) {
        game.user().adventure.setDungeonState(id, define("USER_ADVENTURE_STATE_NEW"));
        bool isListed = false;
        for (const unsigned continent : openContinents(game.run(), master)) {
            for (const unsigned area : openAreas(game.run(), master, continent)) {
                isListed |= std::ranges::count(master.areas.find(area).dungeons, id) > 0;
            }
        }
        ASSERT_TRUE(isListed) << id;
        game.user().adventure.setDungeonState(id, define("USER_ADVENTURE_STATE_CLEAR"));
        reached.insert(id);
    }
    for (const unsigned dungeon :
         {329, 420, 535, 919, 1025, 1219, 1322, 1426, 1532, 1617, 1715, 1815, 1915, 2015, 2120}) {
        EXPECT_TRUE(reached.contains(dungeon)) << dungeon;
    }
    // These open the replays, and the chapters.
    for (const unsigned area :
         {3, 7, 11, 16, 19, 34, 37, 40, 41, 43, 47, 51, 56, 62, 66, 67, 69, 72, 75, 78, 82}) {
        EXPECT_TRUE(game.run().clearAreaIds.contains(area)) << area;
    }
}

// Plays a scene as the adventure does, from the continents' list and back to a list.
void playThrough(StoryGame& game, const story::Script& script, bool touches)
{
    game.goTo(place::kContinentSelect);
    game.goTo(script.place);
    game.takeAsked();
    for (int rounds = 0; game.place() == script.place; ++rounds) {
        ASSERT_LT(rounds, 2000);
        touches ? game.tap(game.kAnywhere) : game.step(5);
        if (game.place() == script.place) ASSERT_EQ(game.takeAsked(), std::vector<std::string>());
    }
}

// On a short and on a tall screen; untouched, and with a touch every few frames.
class EveryStory : public testing::TestWithParam<std::tuple<bool, bool>>
{
};

TEST_P(EveryStory, EndsAndLeavesNothingBehind)
{
    const auto [tall, touches] = GetParam();
    StoryGame game({.tall = tall});
    game.start();
    ASSERT_FALSE(story::allScripts().empty());
    const auto nodesAtRest = [&] {
        game.goTo(place::kTitle);
        game.waitFor("t_TouchStart.png");
        const int nodes = Node::count();
        game.play("start\nsettle");
        return nodes;
    };
    const int nodes = nodesAtRest();
    for (const story::Script& script : story::allScripts()) {
        SCOPED_TRACE(script.stem);
        playThrough(game, script, touches);
        game.settle();
        game.step(20);
        game.expectStageAtTop();
    }
    EXPECT_EQ(nodesAtRest(), nodes);
}

INSTANTIATE_TEST_SUITE_P(Story, EveryStory, testing::Combine(testing::Bool(), testing::Bool()));

}  // namespace
