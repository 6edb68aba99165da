#pragma once

#include <cstddef>
#include <string>

// The choices that the status area's screens hand to each other, until the player leaves the area.
struct StatusVisit
{
    int helpCategory = 1;
    int helpTopic = 1;
    std::size_t notice = 0;    // index in GameData::notices
    std::size_t mail = 0;      // index in UserData::mail
    std::size_t wishSlot = 0;  // index of the wish that is being replaced
    std::string present;       // the catalogue's entry to send
};
