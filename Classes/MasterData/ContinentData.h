#pragma once

#include <string>
#include <vector>

struct ContinentData
{
    unsigned id = 0;
    int column1 = 0;
    std::string name;
    std::string text;
    unsigned lastArea = 0;      // from here the player goes on to the next continent
    unsigned clearingArea = 0;  // its clearing clears the continent; 0: its last area's does
    std::vector<unsigned> areas;
};
