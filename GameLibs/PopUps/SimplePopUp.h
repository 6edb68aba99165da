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

    // The figure that runs while the server is asked.
    RunningFigure& addConnecting();
    // Places count from the frame's middle.
    void addText(const std::string& text, const TextStyle& style, engine::Vec place = {});
    // So far below the frame's middle; by itself a quarter of the window.
    void addButton(const std::string& caption, engine::Call<> press, float below = 0);
    // The frame and the buttons grow to their size, each in its place.
    void popIn();

private:
    engine::Node* _frame;
};
