#pragma once

#include <cstddef>
#include <string>

// What the status area's screens tell each other. It lasts until the player leaves the area.
struct StatusVisit
{
    int helpCategory = 1;
    int helpTopic = 1;
    std::size_t notice = 0;    // index in GameData::notices
    std::size_t mail = 0;      // index in UserData::mail
    std::size_t wishSlot = 0;  // the wish to choose anew
    std::string present;       // of the catalogue, to send
};
