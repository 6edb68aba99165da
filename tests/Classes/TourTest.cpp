#include <gtest/gtest.h>

#include "GameLibs/Android/SceneTable.h"
#include "engine/Node.h"
#include "tests/Classes/WholeGame.h"

// Through all scene numbers, among them those that nothing has, and back to the title.
TEST(TourTest, LeavesNothingBehind)
{
    WholeGame game;
    game.launch();
    std::vector<int> nodes;
    for (int round = 0; round < 2; ++round) {
        game.play("start");
        for (int scene = -1; scene <= 13; ++scene) {
            game.goTo({scene, 0});
        }
        game.goTo(place::kTitle);
        game.waitFor("t_TouchStart.png");
        nodes.push_back(engine::Node::count());
    }
    EXPECT_EQ(nodes[0], nodes[1]);
}
