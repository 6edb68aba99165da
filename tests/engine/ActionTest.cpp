#include "engine/Action.h"

#include <string>

#include "tests/engine/Stage.h"

using namespace engine;

namespace {

class ActionTest : public Stage
{
protected:
    // Records the step at which an action reaches this point.
    Action note(const std::string& what)
    {
        return call(node, [this, what] { notes += what + std::to_string(step) + " "; });
    }
    void play(int count)
    {
        for (; count > 0; --count) {
            ++step;
            steps(1);
        }
    }

    Node* node = scene->add(make<Node>());
    std::string notes;
    int step = 0;
};

}  // namespace

TEST_F(ActionTest, LastsExactlyItsSteps)
{
    for (const int count : {1, 3, 7, 15, 21, 45, 600}) {
        notes.clear();
        step = 0;
        node->run(sequence(wait(static_cast<float>(count) / 30), note("end")));
        play(count + 2);
        EXPECT_EQ(notes, "end" + std::to_string(count) + " ");
    }
}

TEST_F(ActionTest, RepeatedSequencesKeepPhase)
{
    // 0.25 s are seven and a half steps: the surplus must not get lost.
    node->run(repeat(400, sequence(wait(0.25f), wait(0.05f))));
    node->run(sequence(wait(120), note("end")));
    play(3599);
    EXPECT_TRUE(node->hasActions());
    EXPECT_EQ(notes, "");
    play(1);
    EXPECT_FALSE(node->hasActions());
    EXPECT_EQ(notes, "end3600 ");
}

TEST_F(ActionTest, BeginsWithTheNextStepInTheOrderOfStarting)
{
    node->run(sequence(note("a"), wait(0.0f), note("b")));
    scene->run(call(scene.get(), [this] {
        notes += "other ";
        node->run(note("late"));
    }));
    node->run(note("c"));
    EXPECT_TRUE(node->hasActions());
    EXPECT_EQ(notes, "");
    play(1);
    EXPECT_EQ(notes, "a1 b1 other c1 ");
    play(1);
    EXPECT_EQ(notes, "a1 b1 other c1 late2 ");
}

TEST_F(ActionTest, EndsExactlyOnItsEndValue)
{
    node->setPosition(0.1f, 0.7f);
    node->setOpacity(77);
    node->run(moveTo(0.7f, {3.3f, 9.1f}));
    node->run(scaleTo(0.7f, 0.3f, 1.7f));
    node->run(fadeIn(0.7f));
    play(1);
    EXPECT_EQ(node->opacity(), 12);  // the fade starts from 0, not from the old opacity
    play(20);
    EXPECT_EQ(node->position(), (Vec{3.3f, 9.1f}));
    EXPECT_EQ(node->scaleX(), 0.3f);
    EXPECT_EQ(node->scaleY(), 1.7f);
    EXPECT_EQ(node->opacity(), 255);
    EXPECT_FALSE(node->hasActions());
}

TEST_F(ActionTest, MovesByADistanceOnTopOfOtherMoves)
{
    node->run(moveBy(1, {30, 0}));
    node->run(jumpBy(1, {0, 0}, 20));
    play(15);
    node->setPosition(node->position() + Vec{100, 0});
    EXPECT_NEAR(node->position().y, 20, 1e-3);
    play(15);
    EXPECT_NEAR(node->position().x, 130, 1e-3);
    EXPECT_NEAR(node->position().y, 0, 1e-3);
}

TEST_F(ActionTest, ItsOwnCallMayStopReplaceOrRemove)
{
    constexpr int kTag = 7;
    node->run(sequence(call(node,
                            [this] {
                                node->stopActions();
                                node->run(sequence(wait(0.1f), note("new")), kTag);
                            }),
                       note("never")),
              kTag);
    play(4);
    EXPECT_EQ(notes, "new4 ");

    const Weak<Node> gone = node;
    scene->run(sequence(wait(0.0f), call(scene.get(), [] {})));
    node->run(sequence(removeSelf(), call(scene.get(), [this] { notes += "after "; }), wait(1),
                       call(scene.get(), [this] { notes += "never"; })));
    play(40);
    EXPECT_EQ(notes, "new4 after ");
    EXPECT_FALSE(gone);
}

TEST_F(ActionTest, WaitsOutsideTheSceneAndEndsWithCleanUp)
{
    const Ref<Node> keep(node);
    const Ref<Node> child = make<Node>();
    child->run(moveBy(1, {30, 0}));
    play(5);
    EXPECT_EQ(child->position().x, 0);
    node->add(child);
    play(5);
    EXPECT_NEAR(child->position().x, 5, 1e-3);
    node->removeFromParent(false);
    play(5);
    scene->add(keep);
    play(5);
    EXPECT_NEAR(child->position().x, 10, 1e-3);
    node->removeFromParent();
    scene->add(keep);
    play(5);
    EXPECT_NEAR(child->position().x, 10, 1e-3);
    EXPECT_FALSE(child->hasActions());
}

TEST_F(ActionTest, TheSpeedFactorLeavesPerFrameStepsAlone)
{
    struct Counter : Node
    {
        void frame() { ++frames; }
        void tick() { ++ticks; }
        int frames = 0;
        int ticks = 0;
    };
    auto* counter = scene->add(make<Counter>());
    counter->schedule(&Counter::frame);
    counter->schedule(&Counter::frame);
    counter->schedule(&Counter::tick, 0.5f);
    director().setAllSpeedFactor(2);
    play(30);
    EXPECT_EQ(counter->frames, 30);
    EXPECT_EQ(counter->ticks, 4);
    counter->unscheduleAll();
    play(30);
    EXPECT_EQ(counter->frames, 30);
}
