#include <gtest/gtest.h>

#include "tests/Classes/WholeGame.h"

using namespace engine;

// Through all scene numbers, among them those that nothing has, and back to the title.
TEST(TourTest, LeavesNothingBehind)
{
    constexpr int kLoadingScenes = 9;  // from this number on
    WholeGame game(RESOURCES_FOLDER);
    const auto isCalm = [] {
        const GameData& data = GameData::getInstance();
        return data.requestsOpen() && data.footerButtonsEnabled &&
               data.requested.scene < kLoadingScenes;
    };
    std::vector<int> nodes;
    for (int round = 0; round < 2; ++round) {
        ASSERT_TRUE(game.enter());
        for (int scene = -1; scene <= 13; ++scene) {
            GameData::getInstance().requestScene({scene, 0});
            ASSERT_TRUE(game.stepUntil(isCalm)) << scene;
        }
        GameData::getInstance().requestScene(place::kTitle);
        const Node* const root = director().scene();
        ASSERT_TRUE(game.stepUntil([root] { return director().scene() != root; }));
        nodes.push_back(Node::count());
    }
    EXPECT_EQ(nodes[0], nodes[1]);
}
