#pragma once

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/Classes/WholeGame.h"

// The whole game, with the ways through the adventure's lists.
class AdventureGame : public WholeGame
{
public:
    using WholeGame::WholeGame;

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
