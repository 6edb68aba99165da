#pragma once

#include "engine/Call.h"
#include "engine/Node.h"

// Explains something of the game in the shared popup, page by page. The texts are the popup texts
// "TutorialPopup1_0", by topic and page.
enum class Topic {
    Parties = 1,
    Battles,
    Stones,
    Land,
    Workshop,
    Market,
    Refinery = 101,
    Fusion,
    Specials
};

// Calls `closed` once the player has closed the last page.
void createTutorialPopup(engine::Node& screen, Topic topic, engine::Call<> closed);
