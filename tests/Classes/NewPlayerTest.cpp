// A new player's road, from the first launch to the first summon and the first story scene.

#include <gtest/gtest.h>

#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "app/GameGuide.h"
#include "tests/Classes/Battle/PlayedRun.h"

using engine::Vec;

namespace {

constexpr int kLandLesson = 4;  // steps of the tutorial
constexpr int kTutorialOver = 7;
constexpr unsigned kDrink = 200101;

constexpr int kFramesToLook = 20;  // before each press
constexpr int kMostPresses = 1500;
constexpr int kAdventureButton = 2;  // of the footer, from 1
constexpr int kSummonButton = 4;

Vec footerButton(int number)
{
    return {64.0f * static_cast<float>(number) - 32, 28};
}

struct Road
{
    const char* name;
    bool watches;   // the tutorial
    bool isKilled;  // whenever the server has noted a step; the server then writes sparingly
};

// Presses the buttons that the screen offers, follows the footer's hand, and takes the newest
// dungeon.
class Newcomer : public PlayedRun
{
public:
    explicit Newcomer(const Road& road, const std::string& player = "new")
        : PlayedRun({.player = player, .tall = road.isKilled, .opening = true}), _road(road)
    {
        if (road.isKilled) server.writeSparingly();
        // The first area's dungeons that goOn() knows. The world may have more.
        world.set("master/0", {0, 23}, 5, "1:2:3:20");
        world.set("master/4", {0, 3}, 19, 20);
    }

    long tutorialStep() const { return record.number("user_data", userData::kTutorialStep); }

    bool isAtRest(Place screen) const
    {
        return place() == screen && _guide.isIdle() && !CommonPopUp::getInstance().isRunning() &&
               !sees("閉じる");
    }

    void playUntil(const std::function<bool()>& isThere)
    {
        for (int presses = 0; !isThere(); ++presses) {
            SCOPED_TRACE("tutorial step " + std::to_string(tutorialStep()));
            if (presses == kMostPresses) {
                ADD_FAILURE() << "The road does not go on";
                waitUntil(isThere, 0);
            }
            const std::string before = progress();
            goOn();
            step(kFramesToLook);
            if (_road.isKilled && progress() != before) start();
        }
    }

    void summon()
    {
        tap(footerButton(kSummonButton));
        waitFor(place::kSummonMonsterCatalog);
        look();
        tap("魔王石召喚");
        tap("1回召喚");
        waitFor("召喚する！");
        tap(find("召喚する！"));
        waitFor("returnButton.png");
        look();
    }

private:
    std::string progress() const
    {
        return record.text("user_chara", chara::kName) + std::to_string(tutorialStep());
    }

    void look() { shot(_road.name + std::to_string(1000 + _shots++)); }

    bool press(const std::string& caption)
    {
        const engine::Node* const node = app::findShown(*_guide.front(), caption);
        if (!node) return false;
        if (std::exchange(_lastPressed, caption) != caption) look();
        tap(app::middleOf(*node));
        return true;
    }
    bool pressAny(std::initializer_list<std::string> captions)
    {
        return std::ranges::any_of(captions, [this](const auto& each) { return press(each); });
    }

    void goOn()
    {
        if (!_guide.isIdle()) return;
        const std::string choice = _road.watches ? generalText("WatchTutorial") : "とばす";
        if (pressAny({choice, "次へ", "閉じる", "skipButton.png", "決定", "出発する"})) return;
        if (CommonPopUp::getInstance().isRunning()) {
            pressAny({"OK", "戻る", "キャンセル"});
        } else if (isIn(State::BattleMain)) {
            for (int member = 0; member < 4; ++member) {
                tap(buttonPlace(member));
            }
        } else if (tutorialStep() >= kLandLesson && tutorialStep() < kTutorialOver) {
            if (press("iconMake.png")) return;
            for (const FooterButton hand : std::set(GameData::getInstance().footerHands)) {
                look();
                tap(footerButton(static_cast<int>(hand)));
            }
        } else if (place() == place::kHome) {
            look();
            tap(footerButton(kAdventureButton));
        } else {
            pressAny({"見ならい勇者の野営地", "地底の池", "こうもりの広間", "しめった入り口",
                      "はじまりの洞くつ", "はじまりの大地", "cellGuestList.png"});
        }
    }

    const Road _road;
    const app::GameGuide _guide;
    std::string _lastPressed;
    int _shots = 0;
};

class NewPlayerTest : public testing::TestWithParam<Road>
{
};

}  // namespace

TEST_P(NewPlayerTest, GetsToTheFirstSummonAndTheFirstStory)
{
    Newcomer game(GetParam());
    game.start();
    ASSERT_EQ(game.place(), place::kOpening);
    game.playUntil([&] {
        return game.tutorialStep() == kTutorialOver && game.isAtRest(place::kHome) &&
               game.record.number("user_data", userData::kStampKind) == 0;
    });
    game.expectServersBooks();
    EXPECT_EQ(game.record.items(kDrink), 2);
    EXPECT_TRUE(game.record.has("titles", {standin::kKey, 1}));
    if (!GetParam().watches) EXPECT_EQ(game.record.stones(), 14);

    const std::size_t monsters = game.record.rows("monsters").size();
    game.summon();
    EXPECT_EQ(game.record.rows("monsters").size(), monsters + 1);

    game.tap("returnButton.png");
    game.playUntil([&] {
        if (game.place().scene == area::kMarket) game.tap(footerButton(kAdventureButton));
        return game.place() == place::kEpisode1;
    });
    // The third panel mission's gold is booked when the board has been shown, after the story.
    game.playUntil([&] {
        return game.isAtRest(place::kAreaSelect) || game.isAtRest(place::kDungeonSelect) ||
               game.isAtRest(place::kContinentSelect);
    });
    EXPECT_TRUE(game.record.text("user_data", userData::kMissions).ends_with('1'))
        << "the adventure's panel mission still isn't achieved";
    game.expectServersBooks();
}

TEST(TutorialTemplateTest, EachLeadsOnToTheNextStep)
{
    for (const auto& [player, step] : {std::pair{"recruit", 1}, {"victor", 3}}) {
        Newcomer game({.name = player, .watches = true, .isKilled = false}, player);
        game.start();
        EXPECT_EQ(game.place(), place::kHome) << player;
        EXPECT_EQ(game.tutorialStep(), step) << player;
        game.playUntil([&game, before = step] { return game.tutorialStep() == before + 1; });
    }
}

INSTANTIATE_TEST_SUITE_P(, NewPlayerTest,
                         testing::Values(Road{"Watched", true, false},
                                         Road{"Skipped", false, false},
                                         Road{"WatchedWithKills", true, true},
                                         Road{"SkippedWithKills", false, true}),
                         [](const auto& each) { return each.param.name; });
