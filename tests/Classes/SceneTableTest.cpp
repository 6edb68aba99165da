#include "GameLibs/Android/SceneTable.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "GameLibs/GameData/Places.h"
#include "tests/Classes/WholeGame.h"

namespace {

// How often a script was asked for exactly these master tables.
long timesAsked(const WholeGame& game, const std::string& path, const std::string& numbers)
{
    return std::ranges::count_if(game.server.requests(path), [&](const standin::Request& request) {
        return (request.body + "&").find("&master_no=" + numbers + "&") != std::string::npos;
    });
}

}  // namespace

TEST(SceneTableTest, AnAreaLoadsItsTablesAtTheFirstVisitAndAfterAnAbsence)
{
    WholeGame game;
    game.start();
    const auto visitBoth = [&game](long loads) {
        game.goTo(place::kContinentSelect);
        game.goTo(place::kLandMenu);
        EXPECT_EQ(timesAsked(game, "/csv/master_broadcast.php", "4,16"), loads);
        for (const char* number : {"1", "13", "12"}) {
            EXPECT_EQ(timesAsked(game, "/csv/master.php", number), loads) << number;
        }
    };
    visitBoth(1);
    visitBoth(1);
    game.leaveFor(5);
    visitBoth(2);
}
