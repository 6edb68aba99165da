#pragma once

#include <map>
#include <vector>

#include "engine/Menu.h"

// A pulsing switch for each battle item that the player holds, with the number that would be left.
// The switches begin on if the last run had the speed-up.
class BattleItemButtons : public engine::Menu
{
public:
    // Adds the switches in a row that begins at the window point `start`.
    void viewActiveButton(engine::Vec start);
    // The ids of the items that are switched on, ascending.
    std::vector<unsigned> chosenItems() const;

private:
    void pushActiveButton(unsigned itemId);
    void showState(unsigned itemId);

    std::map<unsigned, engine::MenuItem*> _toggles;  // by item id
};
