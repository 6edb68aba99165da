#pragma once

#include <cstddef>

// What the status area's screens tell each other. It lasts until the player leaves the area.
struct StatusVisit
{
    int helpCategory = 1;
    int helpTopic = 1;
    std::size_t notice = 0;  // index in GameData::notices
    std::size_t mail = 0;    // index in UserData::mail
};
