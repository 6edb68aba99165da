#pragma once

#include "engine/Call.h"
#include "engine/Node.h"

// Brings the shared popup onto the screen and away again, and acts on the buttons that no screen
// handles: back to the title, retry, the store.
class PopUpDriver
{
public:
    // `root` shows the popup above everything else, and owns this driver. A popup left open by an
    // earlier driver is closed.
    PopUpDriver(engine::Node& root, engine::Call<> toTitle);

    // Call once a frame, after the screens.
    void update();

private:
    void actOnButton();
    void leaveForTitle();

    engine::Call<> _toTitle;
};

// Opens the list of stones to buy, as the store has them now.
void offerStones();
