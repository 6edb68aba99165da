#include "engine/Touch.h"

#include <climits>
#include <functional>
#include <string>

#include "tests/engine/Stage.h"

using namespace engine;

namespace {

class TouchTest : public Stage
{
protected:
    // Records each touch event as the pad's name and a letter.
    struct Pad : Node
    {
        Pad(std::string& notes, std::string name) : notes(notes), name(std::move(name)) {}

        bool touchBegan(const Touch&) override
        {
            notes += name + "b ";
            if (act) act();
            return claims;
        }
        void touchMoved(const Touch&) override { notes += name + "m "; }
        void touchEnded(const Touch&) override
        {
            notes += name + "e ";
            if (act) act();
        }
        void touchCancelled(const Touch&) override { notes += name + "c "; }

        std::string& notes;
        std::string name;
        bool claims = true;
        std::function<void()> act;
    };

    Pad* pad(const std::string& name, int priority, bool swallows, Node* parent = nullptr)
    {
        const auto made = make<Pad>(notes, name);
        made->receiveTouches(priority, swallows);
        return (parent ? parent : scene.get())->add(made);
    }
    std::string tap(int finger = 0)
    {
        notes.clear();
        director().fingerDown(finger, {10, 10});
        director().fingerUp(finger, {10, 10});
        return notes;
    }

    std::string notes;
};

}  // namespace

TEST_F(TouchTest, AsksByPriorityThenTheLatest)
{
    pad("first", 0, false);
    pad("second", 0, false);
    pad("menu", priority::kMenu, false);
    EXPECT_EQ(tap(), "menub secondb firstb menue seconde firste ");

    Pad* popup = pad("popup", priority::kPopup, true);
    EXPECT_EQ(tap(), "popupb popupe ");
    popup->claims = false;
    EXPECT_EQ(tap(), "popupb menub secondb firstb menue seconde firste ");
    popup->removeFromParent();

    pad("blocker", INT_MIN + 1, true)->setVisible(false);
    EXPECT_EQ(tap(), "blockerb blockere ");
}

TEST_F(TouchTest, AListIsAskedBeforeTheScreenThatTakesEverything)
{
    // Whether the screen registers before its list, after it, or before it is shown at all.
    for (const int order : {0, 1, 2}) {
        const auto screen = make<Pad>(notes, "screen");
        if (order == 0) screen->receiveTouches(0, true);
        if (order != 2) scene->add(screen);
        pad("list", 0, false, screen->add(make<Node>()));
        if (order != 0) screen->receiveTouches(0, true);
        if (order == 2) scene->add(screen);
        screen->receiveTouches(0, true);  // a second registration changes nothing
        EXPECT_EQ(tap(), "listb screenb liste screene ") << order;
        screen->removeFromParent();
    }
}

TEST_F(TouchTest, AClaimLastsUntilItsRegistrationEnds)
{
    Pad* low = pad("low", 0, true);
    const auto began = [&] {
        notes.clear();
        director().fingerDown(0, {10, 10});
    };
    const auto goesOn = [&] {
        director().fingerMoved(0, {20, 10});
        director().fingerUp(0, {20, 10});
        return notes;
    };
    began();
    Pad* high = pad("high", -1, true);
    EXPECT_EQ(goesOn(), "lowb lowm lowe ");

    began();
    high->ignoreTouches();
    high->receiveTouches(-1, true);
    EXPECT_EQ(goesOn(), "highb ");

    began();
    const Ref<Node> keep(high);
    high->removeFromParent(false);
    scene->add(keep);
    EXPECT_EQ(goesOn(), "highb ");
    high->removeFromParent();
    EXPECT_EQ(tap(), "lowb lowe ");
    low->removeFromParent();
    EXPECT_EQ(tap(), "");
}

TEST_F(TouchTest, ReceiversMayGoWhileATouchIsHandedRound)
{
    pad("c", 0, false);
    Pad* b = pad("b", 0, false);
    Pad* a = pad("a", 0, false);
    a->act = [b, a] {
        b->removeFromParent();
        a->removeFromParent();
    };
    EXPECT_EQ(tap(), "ab cb ce ");
}

TEST_F(TouchTest, TakenAwayFingersAreCancelledOnce)
{
    const struct
    {
        const char* name;
        std::function<void()> takeAway;
    } cases[] = {
        {"touches off", [] { director().setTouchesEnabled(false); }},
        {"background", [] { director().pause(); }},
        {"another scene",
         [] {
             director().replace(make<Layer>());
             steps(1);
         }},
        {"down again without an end", [] { director().fingerDown(0, {0, 0}); }},
    };
    for (const auto& [name, takeAway] : cases) {
        SetUp();
        scene->removeAll();
        Pad* one = pad("one", 0, false);
        notes.clear();
        director().fingerDown(0, {10, 10});
        one->claims = false;
        takeAway();
        EXPECT_EQ(notes.substr(0, 10), "oneb onec ") << name;
        notes.clear();
        director().fingerMoved(0, {20, 20});
        director().fingerUp(0, {20, 20});
        EXPECT_EQ(notes, "") << name;
    }
}

TEST_F(TouchTest, TouchesTurnedOffByAReceiverReachNobodyElse)
{
    pad("behind", 0, false);
    Pad* button = pad("button", 0, false);
    button->act = [] { director().setTouchesEnabled(false); };
    EXPECT_EQ(tap(), "buttonb buttonc ");
    button->act = nullptr;
    director().setTouchesEnabled(true);
    EXPECT_EQ(tap(), "buttonb behindb buttone behinde ");
}

// A second finger, quicker than a frame, on a button of a screen that is about to go.
TEST_F(TouchTest, NoFingerComesDownBetweenACancellationAndTheNextStep)
{
    Pad* button = pad("button", 0, false);
    button->act = [] { director().cancelTouches(); };
    EXPECT_EQ(tap(), "buttonb buttonc ");
    EXPECT_EQ(tap(1), "");
    steps(1);
    EXPECT_EQ(tap(1), "buttonb buttonc ");

    button->act = {};
    director().onNextStep([] { director().cancelTouches(); });  // as a long press does
    steps(1);
    EXPECT_EQ(tap(), "");
    steps(1);
    EXPECT_EQ(tap(), "buttonb buttone ");
}

TEST_F(TouchTest, FindsNothingOnANodeShrunkToNothing)
{
    Node* node = scene->add(make<Node>());
    node->setSize(20, 20);
    node->setPosition(100, 100);
    EXPECT_TRUE(node->holds({110, 110}));
    EXPECT_FALSE(node->holds({90, 110}));
    EXPECT_TRUE(node->holds({90, 110}, 10));
    node->setScale(0);
    EXPECT_FALSE(node->holds({100, 100}));
}
