// Random fingers roam the whole game, each time in another world. Every other pair of seeds has a
// server that writes sparingly, and two clocks of five pass midnight. VELNOR_ROAMS=300 plays that
// many seeds of each test.

#include <gtest/gtest.h>

#include <cstdlib>
#include <map>
#include <random>

#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "app/GameGuide.h"
#include "engine/Display.h"
#include "engine/Http.h"
#include "engine/Menu.h"
#include "standin/server/Rows.h"
#include "tests/Classes/Battle/PlayedRun.h"
#include "tests/Classes/RandomWorld.h"

using engine::director;
using engine::Node;
using engine::Vec;

namespace {

constexpr int kSeeds = 4;
constexpr int kRuns = 3;  // tests for each seed
constexpr int kGestures = 250;
constexpr int kGesturesPerChange = 10;
constexpr int kGesturesHome = 1500;  // a battle may have to end first
constexpr int kLongestInput = 12;    // characters
constexpr float kFooterHeight = 56;  // points
constexpr float kPatchSide = 40;     // points; touches are counted in such squares
constexpr Vec kHomeButton{32, 28};

constexpr const char* kPlayers[] = {"veteran", "junior", "veteran", "learner", "veteran", "new"};
constexpr std::size_t kFighter = 2;  // this one of kPlayers begins in a dungeon
constexpr const char* kClocks[] = {"2015-08-01 12:00:00", "2015-08-31 23:55:00",
                                   "2016-02-28 18:30:00", "2015-12-31 23:58:00",
                                   "2015-08-02 04:58:00"};
constexpr unsigned kDungeons[] = {1, 20, 125, PlayedRun::kTrainingDungeon};

// Screens that need no choice on a screen before them.
constexpr Place kBeginnings[] = {
    place::kHome,
    place::kContinentSelect,
    place::kEventAreaSelect,
    place::kMakeMain,
    place::kMonsterMenu,
    place::kEditParty,
    place::kCompose,
    place::kSellMonster,
    place::kExtension,
    place::kMarketMenu,
    place::kSummonMonsterLoading,
    place::kStatusMenu,
    place::kUnionMenu,
    place::kMailList,
    place::kBookMainList,
    place::kLandMenu,
    place::kSelectSellType,
    place::kSelectRefineType,
    place::kSoulTrade,
    place::kSpecialItemBuy,
    place::kStoneBuy,
    place::kDressUp,
    place::kHaveItemType,
    place::kSelectEvol,
    place::kSelectStyle,
    place::kSelectMakeSlot,
    place::kStatusView,
    place::kStatusOthers,
    place::kMyUnionList,
    place::kUnionSearch,
    place::kUnionYellIndex,
    place::kPresentReceive,
    place::kInviteIndex,
    place::kSlot,
    place::kHelpList,
    place::kBookDialogList,
    place::kBookEventList,
    place::kBookMonstersQuestList,
};

// Captions of the buttons that lead out of a popup, a talk or a battle.
constexpr const char* kWaysOut[] = {
    "もう一度",         "閉じる",           "次へ",   "OK",   "戻る",
    "キャンセル",       "あきらめる",       "とばす", "決定", "skipButton.png",
    "retireButton.png", "returnButton.png",
};

class RoamingGame : public PlayedRun
{
public:
    // `run` tells the tests of a seed apart.
    RoamingGame(int seed, int run)
        : PlayedRun({.player = kPlayers[seed % std::size(kPlayers)],
                     .tall = seed / std::size(kPlayers) % 2 == 1,
                     .clock = kClocks[seed % std::size(kClocks)],
                     .seed = seed}),
          _random(seed)
    {
        const std::string changes = changeWorld(world, seed * kRuns + run, now());
        std::printf("VELNOR_ROAMS=%d plays this world: %s\n", seed + 1, changes.c_str());
        if (seed / 2 % 2 == 1) server.writeSparingly();
        start();
        if (seed % std::size(kPlayers) == kFighter)
            enterAny();
        else if (UserData::getInstance().tutorial.isDone())
            goTo(anyOf(kBeginnings));
    }

    void roam(int gestures = kGestures)
    {
        for (int gesture = 0; gesture < gestures; ++gesture) {
            makeGesture();
            letTimePass();
        }
    }

    // The same, while an operator is at work.
    void roamThroughChanges()
    {
        for (int gesture = 0; gesture < kGestures; gesture += kGesturesPerChange) {
            const std::string change = changeOffers(world, static_cast<int>(_random()), now());
            if (!change.empty()) std::printf("After %d gestures: %s\n", gesture, change.c_str());
            roam(kGesturesPerChange);
        }
    }

    // Who has switched the sound off hears none.
    void expectSilence() const
    {
        if (asked("/user_setting/update.php")) return;  // perhaps it was on for a while
        if (record.number(setting::kTable, setting::kMusic) == 0) EXPECT_EQ(heard("bgm"), 0);
        if (record.number(setting::kTable, setting::kEffects) == 0) EXPECT_EQ(heard("se"), 0);
    }

    // Uses fingers only. Returns true when home or the title was reached.
    bool findWayHome()
    {
        for (int gesture = 0; gesture < kGesturesHome; ++gesture) {
            if (isAtTitle() || isAtHome()) return true;
            if (place() == place::kInputName) fillInNameForm();
            const std::vector<Vec> ways = waysOut();
            if (chance(20))
                tap(anyTarget());
            else
                tap(ways.empty() || chance(30) ? kHomeButton : anyOf(ways));
            step(10);
            letTimePass();
        }
        shot("no-way-home");
        return false;
    }

    bool isAtTitle() const { return sees("t_TouchStart.png") > 0; }

private:
    // Waits for no battle: in this world the dungeon may be closed.
    void enterAny()
    {
        choose(anyOf(kDungeons), false);
        GameData::getInstance().requestScene(place::kDungeonEntry);
    }

    int below(std::size_t limit) { return static_cast<int>(_random() % limit); }
    bool chance(int percent) { return below(100) < percent; }
    template <class Range>
    std::ranges::range_value_t<Range> anyOf(const Range& range)
    {
        return range[below(std::size(range))];
    }

    bool isAtHome() const
    {
        return _guide.isAt({area::kHome, 0}) && _guide.isIdle() &&
               !CommonPopUp::getInstance().isRunning();
    }

    void fillInNameForm()
    {
        for (const char* const box : {"inputAreaName.png", "sendFeedBox.png"}) {
            if (!sees(box)) continue;
            tap(find(box));
            erase(kLongestInput);
            type("ab12");
        }
    }

    std::vector<Vec> waysOut() const
    {
        std::vector<Vec> ways;
        for (const Node* const node : nodesInFront()) {
            if (std::ranges::count(kWaysOut, node->caption())) ways.push_back(app::middleOf(*node));
        }
        return ways;
    }

    std::vector<Node*> nodesInFront() const
    {
        return _guide.front() ? app::shownNodes(*_guide.front()) : std::vector<Node*>();
    }

    Vec anyPoint()
    {
        const engine::Size window = engine::display().windowSize();
        return {window.width * below(1000) / 1000, window.height * below(1000) / 1000};
    }

    // Mostly the middle of a button, text or picture: of three random ones, that in the least
    // touched patch of this screen. Seldom the footer, or the fingers would never reach deep
    // screens.
    Vec anyTarget()
    {
        const bool wantsButton = chance(30);
        const float lowest = chance(5) ? 0 : kFooterHeight;
        std::vector<Vec> targets;
        for (const Node* const node : nodesInFront()) {
            const bool fits = wantsButton ? dynamic_cast<const engine::MenuItem*>(node) != nullptr
                                          : !node->caption().empty();
            if (fits && app::middleOf(*node).y >= lowest) targets.push_back(app::middleOf(*node));
        }
        if (targets.empty() || chance(10)) return anyPoint();
        const Vec target = std::ranges::min({anyOf(targets), anyOf(targets), anyOf(targets)}, {},
                                            [this](Vec point) { return touchesNear(point); });
        ++touchesNear(target);
        return target;
    }

    int& touchesNear(Vec point)
    {
        return _touches[{place().scene, place().subScreen, static_cast<int>(point.x / kPatchSide),
                         static_cast<int>(point.y / kPatchSide)}];
    }

    void makeGesture()
    {
        const int kind = below(100);
        const Vec target = anyTarget();
        if (kind < 5) return tapTwice(target);
        if (kind < 72) return tap(target);
        if (kind < 80) return drag(target, anyPoint(), 1 + below(8));
        if (kind < 84) return hold(target);
        if (kind < 92) return pressWithTwoFingers(target, anyTarget());
        if (kind < 95) return pressBack();
        if (kind < 97) return type("a1");
        leaveFor(below(120));
    }

    void tapTwice(Vec target)
    {
        for (int i = 0; i < 2; ++i) {
            director().fingerDown(0, target);
            step();
            director().fingerUp(0, target);
            step(1 + below(14));
        }
    }

    // The fingers land and lift in the same frame, or up to two frames apart.
    void pressWithTwoFingers(Vec first, Vec second)
    {
        director().fingerDown(0, first);
        step(below(3));
        director().fingerDown(1, second);
        step(below(3));
        const int lifted = below(2);
        director().fingerUp(lifted, lifted == 0 ? first : second);
        step(below(3));
        director().fingerUp(1 - lifted, lifted == 0 ? second : first);
    }

    // Half of the gestures follow at once, while the game still reacts to the last one.
    void letTimePass()
    {
        if (chance(50)) step(below(30));
        if (director().hasEnded()) launch();  // the player has quit
        expectConsent();
    }

    // Nothing that costs is taken unless a popup has asked, or a recipe's page, which names the
    // price.
    void expectConsent()
    {
        const _UserBaseData& me = UserData::getInstance().me;
        const Purse purse{me.gold, me.stones(), me.souls};
        const bool isLoaded = me.level > 0;
        const bool hasPaid =
            isLoaded && (purse[0] < _purse[0] || purse[1] < _purse[1] || purse[2] < _purse[2]);
        EXPECT_TRUE(!hasPaid || _wasAsked || place().scene == area::kWorkshop) << texts();
        _purse = purse;
        if (hasPaid) _wasAsked = false;
        const CommonPopUp& popup = CommonPopUp::getInstance();
        if (!popup.isClosed() && !popup.isConnecting()) _wasAsked = true;
    }

    const app::GameGuide _guide;
    std::mt19937 _random;
    std::map<std::array<int, 4>, int> _touches;  // by place and patch
    using Purse = std::array<long, 3>;           // gold, stones, souls
    Purse _purse{};
    bool _wasAsked = false;  // by a popup, since the last payment
};

class RoamingTest : public testing::TestWithParam<int>
{
};

// `hearsAll`: the server has got every request.
void restartFromHome(RoamingGame& game, bool hearsAll)
{
    game.expectSilence();
    ASSERT_TRUE(game.findWayHome()) << game.place().scene << "/" << game.place().subScreen << "\n"
                                    << game.texts();
    if (game.isAtTitle()) return;
    // A day that has begun at home renews some belongings with the next area.
    game.skipTime(standin::kHourSeconds);
    game.goTo(place::kMarketMenu);
    game.expectSameAfterRestart(hearsAll);
}

int seeds()
{
    const char* const wanted = std::getenv("VELNOR_ROAMS");
    return wanted ? std::atoi(wanted) : kSeeds;
}

}  // namespace

TEST_P(RoamingTest, ARestartShowsTheSameBelongings)
{
    RoamingGame game(GetParam(), 0);
    game.roamThroughChanges();
    restartFromHome(game, true);
}

// Wrong numbers are the one fault that the game can't recognise.
TEST_P(RoamingTest, AFaultyServerAndTheGameAgreeInTheEnd)
{
    RoamingGame game(GetParam(), 1);
    game.server.spoilAtRandom(10, false);
    game.roam();
    game.server.spoilAtRandom(0);
    restartFromHome(game, false);
}

TEST_P(RoamingTest, AFaultyServerLeavesAWayHome)
{
    RoamingGame game(GetParam(), 2);
    game.server.spoilAtRandom(10);
    game.roam();
    game.server.spoilAtRandom(0);
    EXPECT_TRUE(game.findWayHome()) << game.place().scene << "/" << game.place().subScreen << "\n"
                                    << game.texts();
    game.kill();
    game.takeMissing();  // a garbled id has no picture
}

// Short roams, and only one for every four seeds.
TEST(RoamingTwiceTest, TheSameSeedPlaysTheSameWay)
{
    for (int seed = 0; seed < seeds(); seed += kSeeds) {
        std::string plays[2];
        for (std::string& play : plays) {
            RoamingGame game(seed, 0);
            game.roam(kGestures / 5);
            game.waitUntil([] { return !engine::http::isBusy(); });
            play = game.tree();
            for (const standin::Request& request : game.server.requests()) {
                play += request.path + " " + request.body + "\n";
            }
        }
        EXPECT_EQ(plays[0], plays[1]) << seed;
    }
}

INSTANTIATE_TEST_SUITE_P(Seed, RoamingTest, testing::Range(0, seeds()));
