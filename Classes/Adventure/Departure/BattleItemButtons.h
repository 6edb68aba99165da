#pragma once

#include <map>
#include <vector>

#include "engine/Menu.h"

// A pulsing switch for each battle item that the player holds, with the number that would be left.
// They begin switched on if the last run had the speed-up and one is left for this run.
class BattleItemButtons : public engine::Menu
{
public:
    // `left` is the middle of the first switch.
    void viewActiveButton(engine::Vec left);
    // In the order of their ids.
    std::vector<unsigned> chosenItems() const;

private:
    void pushActiveButton(unsigned itemId);
    void showState(unsigned itemId);

    std::map<unsigned, engine::MenuItem*> _toggles;  // by item id
};
