#pragma once

#include <string>

#include "engine/Menu.h"

// A page that lies over a screen, such as the sort menu. The overlay darkens the screen, takes
// all its touches, switches the footer off and has a return button of its own.
class Overlay : public engine::Layer
{
public:
    static constexpr int kZ = 200;  // among the screen's children

    // `shade` is the part of the window that goes dark, in points.
    explicit Overlay(engine::Rect shade);

    // Adds a list that takes touches although the overlay swallows them.
    template <class List>
    List* addList(const engine::Ref<List>& list)
    {
        list->receiveTouches(engine::priority::kMenu, false);
        return add(list, 1);
    }
    void close();

    bool touchBegan(const engine::Touch&) override { return true; }

protected:
    virtual void pushReturnButton();
};

// Adds the button that opens an overlay, in the upper right corner below the header.
engine::Menu* addOverlayButton(engine::Node& screen, const std::string& picture,
                               const std::string& pressedPicture, engine::Call<> press);
