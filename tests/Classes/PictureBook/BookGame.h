#pragma once

#include <gtest/gtest.h>

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/Classes/WholeGame.h"

// The whole game, with the way into the picture book.
class BookGame : public WholeGame
{
public:
    static constexpr char kCount[] = "/user_picture_book/check_count.php";

    using WholeGame::WholeGame;

    static ViewAnime& stage() { return *ViewAnime::getInstance(); }

    // Starts the game and opens the book from the land's menu, without rewards.
    void openBook()
    {
        world.clear("book-rewards");
        start(place::kLandMenu);
        open("iconPictureBook.png", place::kBookMainList);
    }
    // Taps, and waits until that screen stands with its curtain open.
    void open(const std::string& caption, Place goal)
    {
        pick(caption);
        arrive(goal);
    }
    void goBack(Place goal) { open("returnButton.png", goal); }
    void arrive(Place goal)
    {
        waitFor(goal);
        waitUntil([] { return stage().curtain() == Curtain::Open; });
    }
    // A picture, named after the window's height too.
    void look(const std::string& name)
    {
        WholeGame::look("book-" + name + (beginning().tall ? "-tall" : ""));
    }
};
