#pragma once

#include <string>

#include "GameLibs/GameData/Places.h"
#include "tests/Classes/WholeGame.h"

// The whole game, with the steps that the status area's tests have in common.
class StatusGame : public WholeGame
{
public:
    using WholeGame::WholeGame;

    // Presses a button that leads to a screen, and waits for what that screen loads.
    void open(const std::string& button, Place screen)
    {
        tap(button);
        waitFor(screen);
        step(10);
        settle();
    }
    void enter(const std::string& hubButton, Place screen)
    {
        start(place::kUnionMenu);
        open(hubButton, screen);
    }
    // Presses a button that closes the popup.
    void close(const std::string& button = "戻る")
    {
        tap(button);
        step(8);
    }
    void waitForPart(const std::string& text)
    {
        waitUntil([&] { return reads(text); });
    }
    void tapFirstRow() { tap(find("名前：")); }
    void searchId(const std::string& id)
    {
        tap(engine::Vec{160, beginning().tall ? 284.0f : 240.0f});
        erase(10);
        type(id);
        tap(engine::Vec{160, 190});  // ends the editing
        tap(find("さがす"));
    }
};
