#pragma once

#include <string>

// The title of a talk that the picture book can play again.
struct _DialogSubData
{
    int type = 0;     // the talk's kind; of an event's the scene, of a quest's when it opens
    unsigned id = 0;  // of an event's talk the area, of a quest's the family
    std::string title;
    int background = 0;
    int backgroundFlag = 0;
    int event = 0;  // 0: none
    bool monstersQuest = false;
    int difficulty = 0;  // of that quest
    int stage = 0;
};
