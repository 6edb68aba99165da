#pragma once

#include <string>

#include "GameLibs/Widgets/RunningFigure.h"
#include "GameLibs/Widgets/TextStyle.h"
#include "engine/Call.h"
#include "engine/Node.h"

// A popup for the screens outside the running game, which lack the shared popup: a frame in the
// middle of the window, on a darkened layer if wanted, and buttons below the frame. Nothing behind
// it can be pressed or typed.
class SimplePopUp : public engine::ColorLayer
{
public:
    explicit SimplePopUp(std::uint8_t darkness = 0);

    // Adds the figure that runs during a request to the server.
    RunningFigure& addConnecting();
    // `part` is the text's place, as parts of the frame's size.
    void addText(const std::string& text, const TextStyle& style, engine::Vec part = {0.5f, 0.5f});
    // Adds the button `below` points under the frame's middle; by default a quarter of the window.
    void addButton(const std::string& caption, engine::Call<> press, float below = 0);
    // The frame and the buttons grow to their size, each in its place.
    void popIn();

    bool touchBegan(const engine::Touch&) override { return true; }

protected:
    void onEnter() override;

private:
    engine::Node* _frame;
};
