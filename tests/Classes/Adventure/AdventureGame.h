#pragma once

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/Classes/WholeGame.h"

// The whole game for the adventure's lists. No guest reward waits, so no popup comes first.
class AdventureGame : public WholeGame
{
public:
    explicit AdventureGame(const Start& start = {}) : WholeGame(start)
    {
        record.set("user_data", userData::kGuestReward, 0);
    }

    void choose(const std::string& row)
    {
        pick(row);
        settle();
    }
    void goBack()
    {
        tap("returnButton.png");
        settle();
    }
    // Launches, and opens the dungeon list of an area or of an event.
    void startAtArea(const std::string& continent, const std::string& area)
    {
        start(place::kContinentSelect);
        choose(continent);
        choose(area);
    }
    void startAtEvent(const std::string& area)
    {
        start(place::kEventAreaSelect);
        choose(area);
    }
};
