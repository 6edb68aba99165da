#include "GameLibs/Core/DefineString.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/DownloadView.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/SimplePopUp.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "engine/Menu.h"
#include "engine/TextBox.h"
#include "tests/GameLibs/PopUps/PopUpStage.h"

using namespace engine;
using enum PopUpButton;

namespace {

constexpr int kClosingSteps = 5;

class PopUpTest : public PopUpStage
{
protected:
    void SetUp() override
    {
        PopUpStage::SetUp();
        loadDefines(
            "SERVER_RETURN_CODE_YOU_FRIEND_MAX_ERROR@2,SERVER_RETURN_CODE_WORD_NG_ERROR@3,"
            "SERVER_RETURN_CODE_MY_FRIEND_MAX_ERROR@4,USER_CHARA_UNION_LV_MAX@5");
        asked();
        GameData::getInstance().requested = {7, 0};
    }
};

}  // namespace

// --- The popup and its driver

TEST_F(PopUpTest, OpensIsPressedAndCloses)
{
    popup.createMessage("", {Sale, Cancel});
    EXPECT_EQ(popup.state(), CommonPopUp::Created);
    press(0);
    EXPECT_EQ(popup.pressed(), None);
    steps(1);
    EXPECT_EQ(popup.state(), CommonPopUp::Open);
    popup.setFlag(CommonPopUp::Created);
    EXPECT_EQ(popup.state(), CommonPopUp::Open);

    // A popup replaces an open one, even one that was never shown.
    popup.createMessage("", {Sale, Cancel});
    EXPECT_EQ(popup.state(), CommonPopUp::Recreated);
    steps(1);
    press(1);
    EXPECT_EQ(popup.pressed(), Cancel);
    steps(3);
    EXPECT_EQ(popup.pressed(), Cancel);  // until the screen has handled it
    popup.setFlag(CommonPopUp::Handled);
    steps(1);
    EXPECT_EQ(popup.state(), CommonPopUp::Closing);
    EXPECT_EQ(popup.pressed(), None);
    steps(kClosingSteps);
    EXPECT_TRUE(isClosed());

    popup.createMessage("", {Close});
    popup.createMessage("", {Close});
    steps(1);
    EXPECT_EQ(popup.parent(), game.get());
}

TEST_F(PopUpTest, TellsWhatWasPressedAndCloses)
{
    std::vector<PopUpButton> told;
    popup.createMessage("", {Sale, Cancel});
    popup.onPress({scene.get(), [&](PopUpButton pressed) {
                       told.push_back(pressed);
                       popup.createMessage("", {Close});  // without onPress()
                   }});
    pressWhenOpen(1);
    pressWhenOpen(0);
    steps(3);
    EXPECT_EQ(told, std::vector{Cancel});
    EXPECT_EQ(popup.pressed(), Close);

    popup.createMessage("", {Close});
    popup.onPress({scene.get(), [&](PopUpButton pressed) { told.push_back(pressed); }});
    pressWhenOpen(0);
    steps(kClosingSteps + 1);
    EXPECT_EQ(told, (std::vector{Cancel, Close}));
    EXPECT_TRUE(isClosed());

    popup.createMessage("", {Close});
    popup.onPress({make<Node>().get(), [&](PopUpButton pressed) { told.push_back(pressed); }});
    pressWhenOpen(0);
    steps(kClosingSteps + 1);
    EXPECT_EQ(told.size(), 2u);
    EXPECT_TRUE(isClosed()) << "though the screen that asked is gone";
}

TEST_F(PopUpTest, OnlyAnEnabledButtonUnderTheFingerIsPressed)
{
    popup.createMessage("", {Sale, Cancel});
    popup.setSelectEnable(1, false);
    popup.setSelectEnable(2, false);  // there is none
    steps(kClosingSteps);
    press(1);
    EXPECT_EQ(popup.pressed(), None);
    director().fingerDown(0, middleOf(0));
    director().fingerMoved(0, middleOf(1));
    director().fingerMoved(0, middleOf(0));
    director().fingerUp(0, middleOf(0));
    EXPECT_EQ(popup.pressed(), None);
    director().fingerDown(0, middleOf(0));
    director().fingerUp(0, middleOf(1));
    EXPECT_EQ(popup.pressed(), None);

    director().fingerDown(0, middleOf(0));
    director().fingerDown(1, middleOf(1));
    director().fingerUp(1, middleOf(1));
    EXPECT_EQ(popup.pressed(), None);
    director().fingerUp(0, middleOf(0));
    EXPECT_EQ(popup.pressed(), Sale);
}

TEST_F(PopUpTest, AFingerThatComesTooLatePressesNothing)
{
    // A second finger, while the popup closes.
    popup.createMessage("", {Sale, Cancel});
    steps(kClosingSteps);
    press(0);
    director().fingerDown(1, middleOf(1));
    popup.setFlag(CommonPopUp::Handled);
    steps(2);
    director().fingerUp(1, middleOf(1));
    EXPECT_EQ(popup.pressed(), None);
    steps(kClosingSteps);

    // A finger that was on a button of the screen when the popup opened.
    int presses = 0;
    Menu* const menu = game->add(make<Menu>());
    menu->add(MenuItem::create({"button.png"}, {game.get(), [&presses] { ++presses; }}))
        ->setPosition(middleOf(0));
    press(0);
    EXPECT_EQ(presses, 1);
    director().fingerDown(0, middleOf(0));
    popup.createMessage("", {Sale, Cancel});
    director().fingerUp(0, middleOf(0));
    EXPECT_EQ(presses, 1);
    press(0);  // again, before the next frame
    EXPECT_EQ(presses, 1);
}

TEST_F(PopUpTest, TheSecondTapOfADoubleTapAnswersNothing)
{
    const auto open = [this] { popup.createMessage("", {Sale, Cancel}); };
    Menu* const menu = game->add(make<Menu>());
    menu->add(MenuItem::create({"button.png"}, {game.get(), open}))->setPosition(middleOf(0));
    press(0);
    for (const int pause : {2, 4}) {
        steps(pause);
        press(0);
        EXPECT_EQ(popup.pressed(), None);
    }
    press(1);  // a quick finger that has moved on
    EXPECT_EQ(popup.pressed(), Cancel);
    press(0);
    EXPECT_EQ(popup.pressed(), Sale);
}

TEST_F(PopUpTest, EndsTheTypingBehindIt)
{
    TextBox* const box = scene->add(make<TextBox>(Size{320, 480}, nullptr, ""));
    box->setPosition(160, 240);
    tap({160, 240});
    typeText("typed");
    popup.createMessage("", {Close});
    typeText("lost");
    EXPECT_EQ(box->text(), "typed");
    pressWhenOpen(0);
    EXPECT_EQ(popup.pressed(), Close);
}

// Otherwise another account could be moved than the one whose password was checked.
TEST_F(PopUpTest, NothingIsTypedBehindTheSimpleOneEither)
{
    TextBox* const box = scene->add(make<TextBox>(Size{320, 480}, nullptr, ""));
    box->setPosition(160, 240);
    tap({160, 240});
    scene->add(make<SimplePopUp>());
    typeText("lost");
    steps(1);
    tap({160, 240});
    typeText("lost");
    EXPECT_EQ(box->text(), "");
}

TEST_F(PopUpTest, ATalkThatBeginsBehindItGetsNoPress)
{
    popup.createMessage("", {Sale, Cancel});
    steps(kClosingSteps);
    int presses = 0;
    Menu* const talk = game->add(make<Menu>(priority::kPopup));
    talk->add(MenuItem::create({"button.png"}, {game.get(), [&presses] { ++presses; }}))
        ->setPosition(middleOf(0));
    press(0);
    EXPECT_EQ(presses, 0);
    EXPECT_EQ(popup.pressed(), Sale);
}

TEST_F(PopUpTest, TheGameActsOnButtonsThatNoScreenHandles)
{
    const struct
    {
        PopUpButton pressed;
        CommonPopUp::State state;
        int titles = 0;
        int product = 0;
        CommonPopUp::PurchaseResult result = CommonPopUp::NoPurchase;
    } cases[] = {
        {.pressed = Update, .state = CommonPopUp::Open},  // for when the player comes back
        {.pressed = Retry, .state = CommonPopUp::Handled},
        {.pressed = GameTitle, .state = CommonPopUp::Closed, .titles = 1},
        {.pressed = BuyStoneHere, .state = CommonPopUp::Recreated},
        {.pressed = FirstProduct, .state = CommonPopUp::Recreated, .product = 1},
        {.pressed = LastProduct, .state = CommonPopUp::Recreated, .product = 6},
        {.pressed = LeaveShop, .state = CommonPopUp::Handled, .result = CommonPopUp::NotBought},
        {.pressed = Sale, .state = CommonPopUp::Open},  // the screen's own
    };
    for (const auto& c : cases) {
        popup.createMessage("", {c.pressed});
        pressWhenOpen(0);
        EXPECT_EQ(popup.state(), c.state);
        EXPECT_EQ(std::exchange(game->titles, 0), c.titles);
        EXPECT_EQ(std::exchange(GameData::getInstance().productWanted, 0), c.product);
        EXPECT_EQ(popup.purchaseResult(), c.result);
    }
}

TEST_F(PopUpTest, AProductThatIsNotSoldLeavesTheOthersTheirNumbers)
{
    constexpr Vec kThirdCell{80, 212};
    popup.createSpecialBuy({{120, 1}, {}, {1200, 13}});
    steps(kClosingSteps);
    tap(kThirdCell);
    steps(1);
    EXPECT_EQ(GameData::getInstance().productWanted, 3);
}

TEST_F(PopUpTest, ButtonsSayWhatTheyAreFor)
{
    const std::pair<PopUpButton, const char*> cases[] = {{Decision, "Decision"},
                                                         {BuyStoneHere, "BuyStone"},
                                                         {Close, "Close"},
                                                         {Resumption, "Resumption"}};
    for (const auto& [kind, key] : cases) {
        popup.createMessage("", {kind});
        const Ref<Node> label = popup.children()[0]->children()[0];
        EXPECT_EQ(label->children().back()->caption(), generalText(key));
    }
}

TEST_F(PopUpTest, ALongNameStaysWithinTheFrame)
{
    const std::string name = "深淵の大魔王ベルゼブブ・オルタナティブ";
    popup.createMessage(name + "\nを召喚しますか？", {Close});
    const Node& text = *popup.frame().children()[0];
    EXPECT_LT(text.size().width * text.scaleX(), popup.frame().size().width);
}

// --- Waiting behind the popup

TEST_F(PopUpTest, TheBarHoldsUntilTheReplyIsIn)
{
    bool arrived = false;
    int done = 0;
    connecting(game.get()).until([&] { return arrived; }).then([&] { ++done; });
    steps(60);
    EXPECT_TRUE(popup.controlProgress(50));
    EXPECT_FALSE(popup.controlProgress(60));
    arrived = true;
    steps(10);
    EXPECT_EQ(done, 0);
    steps(10);
    EXPECT_EQ(done, 1);
    EXPECT_TRUE(isClosed() || popup.state() == CommonPopUp::Closing);
}

TEST_F(PopUpTest, RequestsGoOutOneAfterTheOtherAndOnceMoreAfterAnError)
{
    std::string heard;
    setReply("/a", "", 500);
    setReply("/b", "1,second");
    connecting(game.get())
        .ask({.path = "/a", .tag = "A", .reply = Content::none()},
             [&](const Reply& reply) { heard += reply.text(1); })
        .then([&] { heard += ", "; })
        .ask({.path = "/b", .tag = "B", .reply = Content::none()},
             [&](const Reply& reply) { heard += reply.text(1); })
        .then([&] { heard += "."; });
    ASSERT_TRUE(stepUntil([this] { return popup.isErrorShown(); }));
    EXPECT_EQ(asked().size(), 1u);

    setReply("/a", "1,first");
    pressWhenOpen(0);
    ASSERT_TRUE(stepUntil([this] { return isClosed(); }));
    EXPECT_EQ(heard, "first, second.");
}

TEST_F(PopUpTest, AnotherPopupEndsTheWait)
{
    int done = 0;
    const auto ask = [&] {
        connecting(game.get())
            .ask({.path = "/a",
                  .tag = "A",
                  .reply = Content::none(),
                  .handles = {"SERVER_RETURN_CODE_WORD_NG_ERROR"}},
                 [&](const Reply& reply) {
                     if (reply.code() != 1) popup.createMessage("", {Close});
                 })
            .then([&] { ++done; });
    };
    for (const char* refusal : {"2", "3"}) {  // the server's own popup, and the screen's
        setReply("/a", refusal);
        ask();
        ASSERT_TRUE(stepUntil([this] { return !popup.hasProgress(); }));
        pressWhenOpen(0);
        popup.setFlag(CommonPopUp::Handled);
        steps(60);
        EXPECT_TRUE(isClosed()) << refusal;
        EXPECT_EQ(done, 0) << refusal;
    }
    setReply("/a", "1");
    ask();
    ASSERT_TRUE(stepUntil([this] { return isClosed(); }));
    EXPECT_EQ(done, 1);
}

TEST_F(PopUpTest, AFullUnionCanBeExtendedWhereThatIsOffered)
{
    const struct
    {
        int scene;
        int level;
        PopUpButton first;
    } cases[] = {{5, 4, Extension}, {5, 5, Return}, {7, 4, Return}};
    setReply("/a", "4");
    MasterData::getInstance().extensions[static_cast<std::size_t>(ExtensionKind::Union)].take(
        "1\t1\t20\n2\t1\t25\n3\t1\t30\n4\t1\t35\n5\t1\t40");
    for (const auto& c : cases) {
        GameData::getInstance().requested = {c.scene, 0};
        UserData::getInstance().me.extensions.back() = c.level;
        link.connect({.path = "/a", .tag = "A", .reply = Content::none()});
        pressWhenOpen(0);
        EXPECT_EQ(popup.pressed(), c.first) << c.scene << " " << c.level;
        popup.init();
    }
}

// Coming back from the background asks for the server's time again, also behind an error.
TEST_F(PopUpTest, AWaitGoesOnAfterRetryEvenWhenNothingIsLeftToRepeat)
{
    bool arrived = false;
    bool ended = false;
    connecting(game.get()).until([&] { return arrived; }).then([&] { ended = true; });
    setReply("/time", "", 500);
    link.connect({.path = "/time", .tag = "Time", .reply = Content::none()});
    ASSERT_TRUE(stepUntil([this] { return popup.isErrorShown(); }));

    setReply("/time", "1");
    link.connect({.path = "/time", .tag = "Time", .reply = Content::none()});
    waitForReplies();
    pressWhenOpen(0);
    arrived = true;
    EXPECT_TRUE(stepUntil([&] { return ended; }));
}

TEST_F(PopUpTest, AnErrorGivesBackThePopupThatItCovers)
{
    const auto refuse = [this] {
        setReply("/time", "", 500);
        link.connect({.path = "/time", .tag = "Time", .reply = Content::none()});
        ASSERT_TRUE(stepUntil([this] { return popup.isErrorShown(); }));
        setReply("/time", "1");
    };
    PopUpButton pressed = None;
    popup.createMessage("question", {Decision, Cancel});
    popup.setSelectEnable(0, false);
    popup.onPress({game.get(), [&](PopUpButton button) { pressed = button; }});
    steps(1);
    refuse();
    pressWhenOpen(0);
    for (int i = 0; i < 20; ++i) {
        steps(1);
        EXPECT_FALSE(isClosed());  // or its screen would go on
    }
    pressWhenOpen(0);
    steps(1);
    EXPECT_EQ(pressed, None);
    pressWhenOpen(1);
    steps(1);
    EXPECT_EQ(pressed, Cancel);

    // On the way to the title nothing comes back.
    popup.createMessage("question", {Close});
    steps(1);
    refuse();
    pressWhenOpen(1);
    EXPECT_EQ(game->titles, 1);
    EXPECT_TRUE(isClosed());
    EXPECT_FALSE(popup.covers());
}

TEST_F(PopUpTest, AnErrorThatGoesWithoutRetryRepeatsWhatHasFailed)
{
    const auto fail = [this] {
        setReply("/time", "", 500);
        link.connect({.path = "/time", .tag = "Time", .reply = Content::none()});
        waitForReplies();
        EXPECT_TRUE(popup.isErrorShown());
        EXPECT_FALSE(isFiled("Time"));
        setReply("/time", "1");
    };
    fail();
    popup.createMessage("a level's popup, which opens by itself", {Close});
    EXPECT_TRUE(stepUntil([this] { return isFiled("Time"); }));

    popup.createGuestReward(800);  // no error covers it
    popup.onPress({game.get(), [](PopUpButton) {}});
    fail();
    pressWhenOpen(0);
    EXPECT_TRUE(stepUntil([this] { return isFiled("Time"); }));
}

TEST_F(PopUpTest, AWaitEndsWithItsScreen)
{
    auto screen = make<Layer>();
    connecting(screen.get()).until([] { return false; }).then([] { FAIL(); });
    steps(2);
    screen = nullptr;
    EXPECT_TRUE(stepUntil([this] { return isClosed(); }));

    connecting(game.get()).ask({.path = "/none", .tag = "None", .reply = Content::none()});
    setReply("/none", "", 500);
    ASSERT_TRUE(stepUntil([this] { return popup.isErrorShown(); }));
    pressWhenOpen(1);
    EXPECT_EQ(game->titles, 1);
}

// --- Downloads

TEST_F(PopUpTest, DownloadsAreShownUnlessAnErrorIs)
{
    setReply("/resource/download/download.txt", "a.png\n");
    setReply("/resource/download/a.png", "busy", 503);
    setReply("/resource/update/update.txt", "");
    bool isDone = false;
    const auto goOn = [&] {
        isDone = true;
        popup.createProgressConnecting();
        EXPECT_EQ(popup.frame().scaleX(), 1);  // the next wait takes over the open frame
    };
    const auto isShown = [this] {
        return popup.state() == CommonPopUp::Open && !popup.isErrorShown();
    };
    downloadBehindPopup(*scene, {scene.get(), goOn});
    ASSERT_TRUE(stepUntil(isShown));

    popup.createConnectError(500, "");
    for (int i = 0; i < kClosingSteps; ++i) {
        steps(1);
        EXPECT_TRUE(popup.isErrorShown());
    }
    popup.setFlag(CommonPopUp::Handled);
    ASSERT_TRUE(stepUntil(isShown));

    setReply("/resource/download/a.png", "here");
    ASSERT_TRUE(stepUntil([&] { return isDone; }));
    popup.setFlag(CommonPopUp::Handled);
    steps(2 + kClosingSteps);
    EXPECT_TRUE(isClosed());
}
