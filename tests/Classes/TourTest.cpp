#include <gtest/gtest.h>

#include <set>
#include <tuple>

#include "GameLibs/Android/SceneTable.h"
#include "GameLibs/GameData/Places.h"
#include "app/Tree.h"
#include "engine/Node.h"
#include "engine/Texture.h"
#include "tests/Classes/WholeGame.h"

// Goes through all scene numbers, unused ones included, and back to the title.
TEST(TourTest, UnknownScenesLeaveNothingBehind)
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

namespace {

// The parameters: the area, and whether the window is tall.
class AreaTourTest : public testing::TestWithParam<std::tuple<int, bool>>
{
};

std::set<int> allAreas()
{
    std::set<int> areas;
    for (const Place place : allScreens()) {
        areas.insert(place.scene);
    }
    return areas;
}

std::string nameOf(int area, bool tall)
{
    return (area < 0 ? "opening" : std::to_string(area)) + (tall ? "_tall" : "_short");
}

void closePopups(WholeGame& game)
{
    const CommonPopUp& popup = CommonPopUp::getInstance();
    game.waitUntil([&] {
        for (const char* const caption : {"閉じる", "キャンセル", "戻る", "次へ", "OK"}) {
            if (popup.state() == CommonPopUp::Open && app::findShown(popup, caption))
                game.tap(caption);
        }
        return !popup.isRunning();
    });
}

// Opens the screen straight from home, without the choices before it. The screen may lead on to
// another at once.
void visit(WholeGame& game, Place place, const std::string& shotName)
{
    constexpr int kFrames = 90;  // characters have walked in
    SCOPED_TRACE(shotName);
    game.goTo(place);
    game.step(kFrames);
    game.shot(shotName);
    EXPECT_EQ(game.takeMissing(), std::vector<std::string>());
    closePopups(game);
    game.goTo(place::kHome);
    closePopups(game);
}

}  // namespace

// Two rounds from the title through all screens of an area, within one launch. The tall window's
// server writes sparingly.
TEST_P(AreaTourTest, LacksNothingAndLeavesNothingBehind)
{
    const auto [area, tall] = GetParam();
    WholeGame game({.tall = tall});
    if (tall) game.server.writeSparingly();
    game.launch();
    std::vector<int> nodes;
    std::vector<std::vector<std::string>> textures;
    for (int round = 0; round < 2; ++round) {
        game.play("start");
        for (const Place place : allScreens()) {
            if (place.scene != area) continue;
            visit(game, place,
                  "screen-" + nameOf(area, tall) + "_" + std::to_string(place.subScreen));
        }
        game.goTo(place::kTitle);
        game.waitFor("t_TouchStart.png");
        engine::Texture::freeUnused();
        nodes.push_back(engine::Node::count());
        textures.push_back(engine::Texture::cachedNames());
        // The title draws lots for its banners.
        std::erase_if(textures.back(), [](const std::string& name) {
            return name.find("/contentsBanner/") != name.npos;
        });
    }
    EXPECT_EQ(nodes[0], nodes[1]);
    EXPECT_EQ(textures[0], textures[1]);
}

INSTANTIATE_TEST_SUITE_P(Tour, AreaTourTest,
                         testing::Combine(testing::ValuesIn(allAreas()), testing::Bool()),
                         [](const auto& each) { return std::apply(nameOf, each.param); });
