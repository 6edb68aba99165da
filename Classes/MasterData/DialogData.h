#pragma once

#include <string>

// One line of a talk.
struct _DialogData
{
    int speaker = 0;  // a monster's id
    int display = 0;  // how the dialogue box shows it
    std::string text;
    int expression = 0;
};
