#pragma once

#include <vector>

#include "Classes/Adventure/SelectList.h"

// The adventure's first screen: the continents that the player has reached, and the buttons to the
// events. A new player is taught about parties here.
class ContinentSelect : public SelectList
{
public:
    void init() override;

private:
    void dressStage();
    void addEventButtons();
    void pushEventButton() { openEvents(false); }
    void pushExtraButton() { openEvents(true); }
    void openEvents(bool extra);
    engine::Ref<engine::Node> createRow(unsigned continentId) const;
    void choose(unsigned continentId);
    void startTutorial();

    std::vector<unsigned> _continents;
};
