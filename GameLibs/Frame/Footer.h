#pragma once

#include <optional>
#include <vector>

#include "GameLibs/GameData/GameData.h"
#include "engine/Menu.h"

// The main menu at the bottom: home, adventure, monsters, summons and market. A button opens once
// the player has come that far in the tutorial. Nothing behind the footer gets a touch.
//
// Any screen can draw the player's eye to a button, with a light or a pointing hand, through
// GameData's footerEmphasis and footerHands.
class Footer : public engine::Layer
{
public:
    Footer();

    // Once a frame while it is shown.
    void proc();

    bool touchBegan(const engine::Touch&) override { return true; }

private:
    struct Button
    {
        engine::MenuItem* item;
        engine::Node* light = nullptr;
        engine::Node* hand = nullptr;
        std::vector<engine::Node*> texts = {};
    };

    void pushButtonUtility(int number);
    void showMarks(int number);
    void addIconEnhance(int number);

    engine::Menu* _menu;
    std::vector<Button> _buttons;  // number 1 is the first
    std::optional<Place> _place;   // where the campaigns were told last
};
