#pragma once

#include <string>
#include <vector>

// A continent of the adventure, with its areas.
struct ContinentData
{
    unsigned id = 0;
    std::string name;
    unsigned lastArea = 0;      // from here the player goes on to the next continent
    unsigned clearingArea = 0;  // clearing this area clears the continent; 0: the last of `areas`
    std::vector<unsigned> areas;
};
