#include "GameLibs/Frame/Footer.h"
#include "GameLibs/Frame/Header.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/WebViewWrapper.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/TouchControlLayer.h"
#include "engine/Display.h"
#include "engine/Java.h"
#include "engine/Sprite.h"
#include "tests/GameLibs/ForgetGame.h"
#include "tests/GameLibs/Read.h"
#include "tests/GameLibs/ServerStage.h"

using namespace engine;

namespace {

constexpr Color kRed{255, 51, 51};

// Header and footer around the home screen of a player who has finished the tutorial.
class FrameTest : public ServerStage
{
protected:
    void SetUp() override
    {
        ServerStage::SetUp();
        usePictures(paths::kResources);
        loadDefines("ACTPT_REC_TIME@180,USER_CHARA_MAKE_LV_MAX@2");
        game().requested = place::kHome;
        user().tutorial.tutorialNum = 7;
    }
    void TearDown() override
    {
        Header::delInstance();
        forgetGame();
        ServerStage::TearDown();
    }

    static GameData& game() { return GameData::getInstance(); }
    static UserData& user() { return UserData::getInstance(); }
};

class FooterTest : public FrameTest
{
protected:
    Footer* footer()
    {
        if (_footer) scene->remove(_footer);
        return _footer = scene->add(make<Footer>());
    }
    static void press(int button)
    {
        steps(1);
        tap({64 * (static_cast<float>(button) - 0.5f), 28});
    }

private:
    Footer* _footer = nullptr;
};

}  // namespace

// --- Header

TEST_F(FrameTest, TheHeaderFollowsThePlayer)
{
    _UserBaseData& me = user().me;
    me.level = 27;
    me.actionPoints = 9;
    me.actionPointMax = 10;
    me.recoveredAt = game().getSystemTime() - 20;
    me.paidStones = 1'000;
    me.freeStones = 234;
    Header& header = *scene->add(Ref<Header>(&Header::getInstance()));
    header.proc();
    for (const char* text : {"27", "9", "10", "1,234", "0"}) {
        EXPECT_TRUE(find(header, text)) << text;
    }
    EXPECT_TRUE(find(header, "02:40") || find(header, "02:39"));

    // More than the maximum, as a gift may bring.
    me.actionPoints = 12;
    header.proc();
    EXPECT_TRUE(find(header, "00:00"));
    EXPECT_EQ(find(header, "12")->color(), kRed);

    header.setViewGold(500);
    header.proc();
    EXPECT_TRUE(find(header, "500"));
    header.initView();
    header.proc();
    EXPECT_FALSE(find(header, "500"));
}

TEST_F(FrameTest, TheHeadersBarsRunToTheirValue)
{
    user().me.actionPointMax = 100;
    Header& header = *scene->add(Ref<Header>(&Header::getInstance()));
    const auto* const gauge = find(header, "headerGauge.png");
    const float whole = Texture::load("headerGauge.png")->size().width;
    const auto calls = [&](int count) {
        for (int i = 0; i < count; ++i) {
            header.proc();
        }
        return gauge->size().width / whole;
    };
    EXPECT_EQ(calls(1), 0);
    user().me.actionPoints = 100;
    EXPECT_FLOAT_EQ(calls(25), 0.5f);
    EXPECT_LT(calls(24), 1);
    EXPECT_EQ(calls(1), 1);
}

TEST_F(FrameTest, AFingerOnTheHeaderAsksForTheNextLevel)
{
    Header& header = *scene->add(Ref<Header>(&Header::getInstance()));
    header.setViewExp(30, 400);
    header.proc();
    director().fingerDown(0, {40, 420});
    EXPECT_FALSE(find(header, "370"));
    director().fingerUp(0, {40, 420});
    director().fingerDown(0, {40, 460});
    EXPECT_TRUE(find(header, "370"));
    director().fingerUp(0, {40, 460});
    steps(10);
    EXPECT_FALSE(find(header, "370"));

    // The header is hidden under the finger.
    director().fingerDown(0, {40, 460});
    header.removeFromParent(false);
    director().fingerUp(0, {40, 460});
    scene->add(Ref<Header>(&header));
    EXPECT_FALSE(find(header, "370"));
}

// --- Footer

TEST_F(FooterTest, AButtonAsksForItsScene)
{
    const struct
    {
        int button;
        Place from;
        Place to;
    } cases[] = {
        {1, {4, 0}, {7, 0}}, {2, {7, 0}, {1, 0}}, {3, {7, 0}, {3, 0}},
        {4, {4, 0}, {4, 5}}, {5, {5, 0}, {4, 0}}, {1, {7, 0}, {7, 0}},
    };
    for (const auto& [button, from, to] : cases) {
        game().requested = from;
        game().reopenRequests();
        footer();
        press(button);
        EXPECT_EQ(game().requested, to) << button;
        EXPECT_EQ(game().requestsOpen(), from == to) << button;
    }
    press(2);  // a change is under way
    ASSERT_FALSE(game().requestsOpen());
    press(3);
    EXPECT_EQ(game().requested, (Place{1, 0}));
}

TEST_F(FooterTest, ButtonsOpenWithTheTutorialWhichPointsAtThem)
{
    const struct
    {
        int tutorial;
        int open;  // so many of the buttons 1, 2, 3, 5, 4
        int hand;
    } cases[] = {{0, 0, 0}, {1, 2, 2}, {3, 2, 0}, {4, 3, 3}, {6, 4, 5}, {7, 5, 0}};
    constexpr int kOrder[] = {1, 2, 3, 5, 4};
    for (const auto& [tutorial, open, hand] : cases) {
        user().tutorial.tutorialNum = tutorial;
        game().footerHands.clear();
        footer();
        EXPECT_EQ(game().footerHands.size(), hand == 0 ? 0u : 1u) << tutorial;
        EXPECT_EQ(game().footerHands.contains(static_cast<FooterButton>(hand)), hand != 0)
            << tutorial;
        for (int i = 0; i < 5; ++i) {
            game().requested = {99, 0};
            game().reopenRequests();
            press(kOrder[i]);
            EXPECT_EQ(game().requestsOpen(), i >= open) << tutorial << " " << kOrder[i];
        }
    }
}

TEST_F(FooterTest, MarksComeAndGoWithThePlayersPress)
{
    Footer& shown = *footer();
    const auto light = "alterationSineLight.png";
    EXPECT_FALSE(find(shown, light));
    game().footerEmphasis.insert(FooterButton::Adventure);
    game().footerHands.insert(FooterButton::Adventure);
    shown.proc();
    EXPECT_TRUE(find(shown, light));
    EXPECT_TRUE(find(shown, "arrowIcon.png"));
    press(2);
    EXPECT_FALSE(find(shown, light));
    EXPECT_FALSE(find(shown, "arrowIcon.png"));
    EXPECT_TRUE(game().footerEmphasis.empty());

    // The workshop has finished something; another slot is empty.
    setReply("/user_make/select.php", "1,2,0,-@-@0@0@0@0@0@0,-@-@5@1@0@0@0@1");
    user().make.select();
    ASSERT_TRUE(stepUntil([] { return user().make.checkSelect(); }));
    shown.proc();
    EXPECT_TRUE(game().footerEmphasis.contains(FooterButton::Land));
    user().make.setMakeSlot(1, {}, false);  // collected
    shown.proc();
    EXPECT_FALSE(find(shown, light));
}

TEST_F(FooterTest, TellsOfTheSummonsThatThePlayerFindsThere)
{
    const TimeWindow now{0, game().getSystemTime() + 1'000};
    game().settings.iconFont.assign(6, {});
    game().settings.iconFont[0] = {{.window = now, .text = "home"}};
    game().settings.iconFont[5] = {{.window = now, .text = "second", .subId = 2},
                                   {.window = now, .text = "first", .subId = 1},
                                   {.window = now, .text = "another's", .subId = 4}};
    EXPECT_EQ(read(*footer()), "firstsecond");
}

// --- Web pages

TEST_F(FrameTest, AWebPageHidesTheGameUntilItIsClosed)
{
    bool closed = false;
    const Weak<WebViewWrapper> page = scene->add(WebViewWrapper::create(
        "http://velnor.example/", {scene.get(), [&closed] { closed = true; }}));
    steps(1);
    director().fingerDown(0, {160, 240});
    EXPECT_TRUE(page);
    director().fingerUp(0, {160, 240});
    director().fingerDown(0, {275, 445});  // beside the cross
    EXPECT_FALSE(page);
    EXPECT_TRUE(closed);
}

// Also where the frame has borders, above and below or at the sides.
TEST_F(FrameTest, AWebPageLiesBetweenHeaderAndFooter)
{
    std::vector<java::Value> margins;
    java::setStandIn([&](const std::string& method, const std::vector<java::Value>& values) {
        if (method == "setMargins") margins = values;
        return java::Value();
    });
    const struct
    {
        Size frame;
        std::vector<java::Value> margins;  // left, top, width and height in pixels
    } cases[] = {{{640, 960}, {0, 113, 640, 748}},
                 {{1080, 2160}, {0, 460, 1080, 1262}},
                 {{1800, 960}, {580, 113, 640, 748}}};
    for (const auto& [frame, expected] : cases) {
        display().setFrameSize(frame);
        scene->add(WebViewWrapper::create("http://velnor.example/", {}));
        EXPECT_EQ(margins, expected) << frame.width;
    }
    java::setStandIn({});
}

// --- Layers that cover the screen

TEST_F(FrameTest, AHeldButtonIsLetGoWhenItIsCovered)
{
    int presses = 0;
    Menu* const menu = scene->add(make<Menu>());
    menu->add(MenuItem::create({"button.png"}, {scene.get(), [&presses] { ++presses; }}))
        ->setPosition(160, 240);
    const auto blocker = scene->add(TouchControlLayer::create());
    const std::function<void()> covers[] = {
        [] {},
        [&] { scene->add(WebViewWrapper::create("http://velnor.example/", {})); },
        [&] { blocker->enable(priority::kPopup); },
    };
    for (const auto& cover : covers) {
        director().fingerDown(0, {160, 240});
        cover();
        director().fingerUp(0, {160, 240});
        EXPECT_EQ(presses, 1);  // only the first time
    }
}
