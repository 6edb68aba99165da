#include "tests/GameLibs/Read.h"
#include "tests/GameLibs/Stage/ViewStage.h"

using namespace engine;

namespace {

class ViewAnimeTest : public ViewStage
{
protected:
    // How many frames the curtain moves.
    int framesUntil(Curtain::State state) const
    {
        int frames = 0;
        for (; view->curtain() != state && frames < 100; ++frames) {
            view->proc();
        }
        return frames;
    }
    float leftOf(const std::string& picture) const
    {
        const Node* const node = find(*view, picture);
        return node ? node->toWindow({0, 0}).x : -1000;
    }
};

}  // namespace

TEST_F(ViewAnimeTest, TheCurtainClosesWaitsAndOpens)
{
    view->sceneChange();
    view->pauseViewAnime();  // doesn't hold the curtain
    EXPECT_EQ(framesUntil(Curtain::Closed), 12);
    view->proc();
    view->proc();
    EXPECT_EQ(view->curtain(), Curtain::Closed);
    view->sceneChangeStartClose();
    view->proc();
    view->proc();
    view->sceneChangeStartClose();  // ignored while the curtain moves
    EXPECT_EQ(framesUntil(Curtain::Open), 10);

    // sceneChange() reverses an opening curtain, and leaves a closing one alone.
    view->sceneChange();
    framesUntil(Curtain::Closed);
    view->sceneChangeStartClose();
    for (int i = 0; i < 4; ++i) {
        view->proc();
    }
    view->sceneChange();
    view->proc();
    view->proc();
    view->sceneChange();
    EXPECT_EQ(framesUntil(Curtain::Closed), 2);

    view->setCurtainLow();
    EXPECT_TRUE(find(*view, "curtainLow.png"));
    view->sceneChangeStartClose();
    EXPECT_EQ(framesUntil(Curtain::Open), 12);
    EXPECT_FALSE(find(*view, "curtainLow.png"));
}

TEST_F(ViewAnimeTest, TheBackgroundScrollsWithTheMarkedCharacters)
{
    Character* const along = view->addCharacter({.id = 1, .slot = 6, .at = {100, 0}});
    Character* const runner = view->addCharacter({.id = 1, .slot = 1, .at = {0, 0}});
    along->moveWithScroll = true;
    view->resetBg({102});
    view->setBgScrollFlg(5, 12);
    for (const float moved : {5.0f, 10.0f, 12.0f, 12.0f}) {
        view->proc();
        EXPECT_EQ(leftOf("landBg102_1.png"), -moved);
        EXPECT_EQ(along->position().x, 100 - moved);
    }
    EXPECT_EQ(runner->position().x, 0);

    // The background fills the window at any shift.
    for (const float speed : {500.0f, -700.0f, -2000.0f}) {
        view->setBgScrollFlg(speed);
        view->proc();
        const float left = leftOf("landBg102_1.png");
        EXPECT_TRUE(left > -320 && left <= 0) << left;
    }
    view->pauseViewAnime();
    const float left = leftOf("landBg102_1.png");
    view->proc();
    EXPECT_EQ(leftOf("landBg102_1.png"), left);
}

TEST_F(ViewAnimeTest, AHeadlineComesDownOnce)
{
    const auto height = [this] { return find(*view, "headlineBg.png")->position().y; };
    view->addHeadline("one");
    const float above = height();
    steps(15);
    const float below = height();
    EXPECT_LT(below, above);
    view->addHeadline("two");
    steps(15);
    EXPECT_EQ(height(), below);
    view->removeHeadLine();
    view->addHeadline("three");
    EXPECT_EQ(height(), above);
}

TEST_F(ViewAnimeTest, ASpeakerThatHasLeftMakesRoomForTheNext)
{
    view->addCharacterFaceUp({.speaker = 3, .text = "one"});
    steps(90);
    EXPECT_EQ(read(*view), "one");
    steps(10);
    EXPECT_EQ(read(*view), "");  // or the next one's line would be told off the stage
}

TEST_F(ViewAnimeTest, TheNextSceneFindsAnEmptyStage)
{
    const std::size_t empty = view->children().size();
    view->addCharacter({.id = 1, .slot = 1, .at = {}})->runRandAction();
    view->addHeadline("one");
    view->addCharacterFaceUp({.speaker = 3, .text = "two"});
    view->flash(0.1f, 60);
    view->flashPermanence();
    view->setCurtainLow();
    view->clear();
    EXPECT_EQ(view->children().size(), empty);
    EXPECT_TRUE(view->characters().empty());
    EXPECT_EQ(view->curtain(), Curtain::Closed);
}

TEST_F(ViewAnimeTest, ALargeEffectPlaysOnceAndGoes)
{
    const std::size_t empty = view->children().size();
    view->addEffectSac(1, {}, 0);
    steps(23);
    EXPECT_EQ(view->children().size(), empty + 1);
    steps(1);
    EXPECT_EQ(view->children().size(), empty);
}
