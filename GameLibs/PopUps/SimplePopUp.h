#pragma once

#include <string>

#include "GameLibs/Widgets/RunningFigure.h"
#include "GameLibs/Widgets/TextStyle.h"
#include "engine/Call.h"
#include "engine/Node.h"

// A popup for where the game's own one isn't on screen yet: a frame in the middle of the window, on
// a darkened layer if wanted, and a button below it.
class SimplePopUp : public engine::ColorLayer
{
public:
    explicit SimplePopUp(std::uint8_t darkness = 0);

    // Adds the figure that runs during a request to the server.
    RunningFigure& addConnecting();
    // Places count from the frame's middle.
    void addText(const std::string& text, const TextStyle& style, engine::Vec place = {});
    // Adds the button `below` points under the frame's middle; by default a quarter of the window.
    void addButton(const std::string& caption, engine::Call<> press, float below = 0);
    // The frame and the buttons grow to their size, each in its place.
    void popIn();

private:
    engine::Node* _frame;
};
