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

// Each screen of the areas' tables opens when it is asked for out of the blue, and lacks nothing.
// It may lead on to another screen at once.
class EveryScreen : public testing::TestWithParam<Place>
{
public:
    static std::string name(Place place)
    {
        const std::string area = place.scene < 0 ? "opening" : std::to_string(place.scene);
        return area + "_" + std::to_string(place.subScreen);
    }
};

TEST_P(EveryScreen, Opens)
{
    constexpr int kFrames = 90;  // characters have walked in
    WholeGame game;
    game.start(GetParam());
    game.step(kFrames);
    game.shot("screen-" + name(GetParam()));
}

INSTANTIATE_TEST_SUITE_P(Tour, EveryScreen, testing::ValuesIn(allScreens()),
                         [](const auto& each) { return EveryScreen::name(each.param); });
