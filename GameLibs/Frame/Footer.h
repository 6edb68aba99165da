#pragma once

#include <map>
#include <optional>
#include <vector>

#include "GameLibs/GameData/GameData.h"
#include "engine/Menu.h"

// The main menu at the bottom: home, adventure, land, summons and market. A button opens once the
// player has come that far in the tutorial. Nothing behind the footer gets a touch.
//
// Any screen can draw the player's eye to a button, with a light or a pointing hand, through
// GameData's footerEmphasis and footerHands.
class Footer : public engine::Layer
{
public:
    Footer();

    // Call once a frame while the footer is shown.
    void proc();

    bool touchBegan(const engine::Touch&) override { return true; }

private:
    struct Button
    {
        engine::MenuItem* item = nullptr;
        engine::Node* light = nullptr;
        engine::Node* hand = nullptr;
        std::vector<engine::Node*> campaignLabels = {};
    };

    void pushButtonUtility(FooterButton key, Place goal);
    void showMarks(FooterButton key);
    static void setEmphasize(Button& button);
    static void deleteEmphasize(Button& button);
    static void setHandEmphasize(Button& button);
    static void deleteHandEmphasize(Button& button);
    void addIconEnhance(FooterButton key);

    engine::Menu* _menu;
    std::map<FooterButton, Button> _buttons;
    std::optional<Place> _labelledPlace;  // the screen at which the campaign labels were last made
};
