#include "GameLibs/Android/SceneSwitch.h"

#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/GameLibs/Android/Areas.h"
#include "tests/GameLibs/Android/Sensor.h"
#include "tests/GameLibs/ForgetGame.h"
#include "tests/GameLibs/ServerStage.h"

using namespace engine;
using Mask = GameData::Mask;
using Diary = std::vector<std::string>;

namespace {

constexpr int kHideSteps = 15;
constexpr int kRevealSteps = 21;

// The part of the root layer that matters here.
class Root : public Layer
{
public:
    Root() { schedule(&Root::step); }

    SceneSwitch scenes{*this};

private:
    void step()
    {
        scenes.procScene();
        scenes.procStage();
        scenes.update();
    }
};

class SceneSwitchTest : public ServerStage
{
protected:
    void SetUp() override
    {
        ServerStage::SetUp();
        loadDefines("LOGIN_STAMP_MOVIE_OFF@9");
        areas = {};
        root = scene->add(make<Root>());
    }
    void TearDown() override
    {
        scene->removeAll();
        forgetGame();
        ServerStage::TearDown();
    }

    void openAt(Place place)
    {
        root->scenes.open(place);
        areas.read();
    }
    // How many steps it takes until something is written into the diary.
    int stepsUntilChange()
    {
        for (int count = 1; count < 100; ++count) {
            steps(1);
            if (!areas.diary.empty()) return count;
        }
        return 0;
    }
    int stepsUntilTouchable()
    {
        for (int count = 0; count < 100; ++count) {
            if (!game.isFooterLocked()) return count;
            steps(1);
        }
        return -1;
    }
    static Curtain::State curtain() { return ViewAnime::getInstance()->curtain(); }

    GameData& game = GameData::getInstance();
    Root* root = nullptr;
};

}  // namespace

TEST_F(SceneSwitchTest, SwapsOnceMaskAndCurtainHaveClosed)
{
    const struct
    {
        Place from, to;
        Diary diary;
    } cases[] = {
        {{7, 0}, {4, 5}, {"7 leaves, curtain closed", "4 opens at 5, curtain closed"}},
        {{4, 0}, {4, 5}, {"4 leaves, curtain closed", "4 opens at 5, curtain closed"}},
        {{7, 0}, {5, 3}, {"7 leaves", "5 opens at 3, no stage"}},
        {{5, 3}, {7, 0}, {"5 leaves, no stage", "7 opens at 0"}},
        {{-1, 0}, {3, 14}, {"-1 leaves", "3 opens at 14"}},
    };
    for (const auto& [from, to, diary] : cases) {
        openAt(from);
        EXPECT_TRUE(game.requestScene(to));
        EXPECT_EQ(stepsUntilChange(), kHideSteps + 1) << to.scene;
        EXPECT_EQ(areas.read(), diary);
        EXPECT_EQ(game.previous, from);
        EXPECT_EQ(game.requested, to);
        EXPECT_EQ(stepsUntilTouchable(), kRevealSteps) << to.scene;
    }
}

TEST_F(SceneSwitchTest, NothingCanBePressedMeanwhile)
{
    Sensor* const screen = scene->add(make<Sensor>(priority::kPopup));
    openAt({7, 0});
    EXPECT_TRUE(screen->isReached());
    game.requestScene({2, 0});
    steps(2);
    EXPECT_FALSE(screen->isReached());
    EXPECT_TRUE(game.isFooterLocked());
    stepsUntilChange();
    steps(1);
    EXPECT_FALSE(screen->isReached());

    // But a popup that opens over the next screen, such as an error, can be answered at once.
    Sensor* const popup = scene->add(make<Sensor>(priority::kPopup - 1));
    EXPECT_TRUE(popup->isReached());
    popup->removeFromParent();
    stepsUntilTouchable();
    EXPECT_TRUE(screen->isReached());
}

TEST_F(SceneSwitchTest, LoadsAScenesTablesBehindTheCurtain)
{
    openAt({7, 0});
    areas.loadsFirst = 3;
    game.requestScene({3, 2});
    stepsUntilChange();
    EXPECT_EQ(areas.read(),
              (Diary{"7 leaves, curtain closed", "loading opens at 2, curtain closed"}));
    EXPECT_GE(stepsUntilTouchable(), 0);
    steps(60);
    EXPECT_TRUE(areas.read().empty());

    game.loadingFinished = true;
    EXPECT_EQ(stepsUntilChange(), 1);
    EXPECT_EQ(areas.read(),
              (Diary{"loading leaves, curtain closed", "3 opens at 2, curtain closed"}));
    EXPECT_EQ(curtain(), Curtain::Moving);
    EXPECT_EQ(game.requested, (Place{3, 2}));

    // The player may leave for another area during the load.
    areas.loadsFirst = 1;
    game.requestScene({1, 0});
    stepsUntilChange();
    stepsUntilTouchable();
    areas.read();
    game.loadingFinished = true;
    game.requestScene({7, 0});
    stepsUntilChange();
    stepsUntilTouchable();
    steps(5);
    EXPECT_EQ(areas.read(),
              (Diary{"loading leaves, curtain closed", "7 opens at 0, curtain closed"}));
}

TEST_F(SceneSwitchTest, StaysWhereNoSceneHasTheNumber)
{
    openAt({7, 1});
    for (const int nothing : {0, 8, 10, 14}) {
        EXPECT_TRUE(game.requestScene({nothing, 0}));
        steps(kHideSteps + 1);
        EXPECT_EQ(stepsUntilTouchable(), kRevealSteps) << nothing;
        EXPECT_EQ(curtain(), Curtain::Open);
        EXPECT_EQ(game.requested, (Place{7, 1}));
        EXPECT_TRUE(game.requestsOpen() && areas.diary.empty());
    }
}

TEST_F(SceneSwitchTest, TakesOneRequestAtATime)
{
    openAt({7, 0});
    EXPECT_FALSE(game.requestScene({7, 0}));
    EXPECT_TRUE(game.requestScene({2, 0}));
    EXPECT_FALSE(game.requestScene({3, 0}));
    stepsUntilChange();
    areas.read();

    // A scene may ask for the next one before it is seen.
    EXPECT_TRUE(game.requestScene({3, 0}));
    EXPECT_EQ(stepsUntilChange(), kRevealSteps + 1 + kHideSteps);
    EXPECT_EQ(areas.read(), (Diary{"2 leaves, curtain closed", "3 opens at 0, curtain closed"}));
}

TEST_F(SceneSwitchTest, ChangesAtOnceWhenAskedTo)
{
    openAt({3, 4});
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createMessage("", {PopUpButton::Close});
    game.requestScene({1, 6}, Mask::None);
    EXPECT_EQ(stepsUntilChange(), 1);
    EXPECT_EQ(areas.read(), (Diary{"3 leaves", "1 opens at 6"}));
    EXPECT_EQ(popup.state(), CommonPopUp::Closed);
    EXPECT_EQ(stepsUntilTouchable(), 0);
}

TEST_F(SceneSwitchTest, AStampThatIsDueComesFirst)
{
    _UserBaseData& me = UserData::getInstance().me;
    UserData::getInstance().tutorial.tutorialNum = 7;
    openAt({7, 0});
    game.loginStampPending = true;
    steps(5);
    EXPECT_TRUE(areas.read().empty());
    me.loginStamp = 8;
    steps(1);
    EXPECT_EQ(areas.read(), (Diary{"7 leaves", "3 opens at 21"}));

    // The stamp also replaces a requested screen, even one without a stage.
    openAt({7, 0});
    game.requestScene({5, 51});
    steps(3);
    game.loginStampPending = true;
    stepsUntilChange();
    EXPECT_EQ(areas.read(), (Diary{"7 leaves", "3 opens at 21"}));
    EXPECT_TRUE(game.requestsOpen());

    openAt({7, 0});
    me.loginStamp = 9;  // not again on this day
    game.loginStampPending = true;
    steps(5);
    EXPECT_TRUE(areas.read().empty());
}

TEST_F(SceneSwitchTest, AScreenGoesOnBehindTheCurtain)
{
    openAt({1, 12});
    game.closeCurtain();
    steps(1);
    EXPECT_EQ(curtain(), Curtain::Moving);
    steps(12);
    EXPECT_EQ(curtain(), Curtain::Closed);
    steps(30);
    EXPECT_EQ(curtain(), Curtain::Closed);
    EXPECT_TRUE(game.isFooterLocked());
    ViewAnime::getInstance()->sceneChangeStartClose();
    EXPECT_EQ(stepsUntilTouchable(), 12);
    EXPECT_TRUE(areas.read().empty());
}

// The end of a talk, for example, opens and closes the curtain by itself.
TEST_F(SceneSwitchTest, FinishesAChangeWhileAScreenMovesTheCurtain)
{
    openAt({1, 4});
    game.requestScene({7, 0});
    steps(14);
    ASSERT_EQ(curtain(), Curtain::Closed);
    ViewAnime::getInstance()->sceneChangeStartClose();
    stepsUntilChange();
    EXPECT_EQ(areas.read(), (Diary{"1 leaves, curtain closed", "7 opens at 0, curtain closed"}));
    EXPECT_GE(stepsUntilTouchable(), 0);
    EXPECT_EQ(curtain(), Curtain::Open);

    ViewAnime::getInstance()->sceneChange();
    steps(5);
    game.requestScene({1, 6}, Mask::None);
    steps(60);
    EXPECT_EQ(curtain(), Curtain::Open);
    EXPECT_EQ(stepsUntilTouchable(), 0);
}

TEST_F(SceneSwitchTest, AnErrorThatAChangeHidesIsntForgotten)
{
    openAt({7, 0});
    setReply("/party", "", 500);
    link.connect({.path = "/party", .tag = "Party", .reply = Content::none()});
    ASSERT_TRUE(stepUntil([] { return CommonPopUp::getInstance().isErrorShown(); }));
    game.requestScene({2, 0});
    setReply("/party", "1");
    stepsUntilChange();
    EXPECT_EQ(CommonPopUp::getInstance().state(), CommonPopUp::Closed);
    EXPECT_TRUE(stepUntil([this] { return isFiled("Party"); }));
}

TEST_F(SceneSwitchTest, LeavesForTheTitle)
{
    openAt({7, 0});
    game.lockOut();
    stepsUntilChange();
    EXPECT_EQ(areas.read(), Diary{"title"});
}
