#include "GameLibs/Widgets/TakeTurns.h"

#include "tests/engine/Stage.h"

using namespace engine;

namespace {

using TakeTurnsTest = Stage;

}  // namespace

TEST_F(TakeTurnsTest, TurnsNeverDriftApart)
{
    Node* const first = scene->add(make<Node>());
    Node* const second = scene->add(make<Node>());
    takeTurns(*first, *second, 1.5f, 0.5f);
    const int turn = 2 * kStepsPerSecond;
    for (int i = 0; i < 500; ++i) {
        steps(turn - 5);  // in the middle of a fade
        ASSERT_NEAR(first->opacity() + second->opacity(), 255, 1) << i;
        ASSERT_GT(i % 2 == 0 ? second->opacity() : first->opacity(), 128) << i;
        steps(5);
    }
}

TEST_F(TakeTurnsTest, OneOfManyIsSeenAtATime)
{
    std::vector<Node*> texts;
    for (int i = 0; i < 3; ++i) {
        texts.push_back(scene->add(make<Node>()));
    }
    takeTurns(texts);
    steps(kStepsPerSecond);
    for (std::size_t turn = 0; turn < 500; ++turn) {
        for (std::size_t i = 0; i < texts.size(); ++i) {
            ASSERT_EQ(texts[i]->opacity(), i == turn % texts.size() ? 255 : 0) << turn;
        }
        steps(2 * kStepsPerSecond);
    }
}
