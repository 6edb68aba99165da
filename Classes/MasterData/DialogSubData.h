#pragma once

#include <string>

// The title of a talk that the picture book can play again.
struct _DialogSubData
{
    int type = 0;     // a DialogMaster::Kind; for an event or a quest, the talk's scene
    unsigned id = 0;  // the talk; for an event its area, for a quest its family
    std::string title;
    int background = 0;
    int backgroundFlag = 0;
    int event = 0;  // 0: none
    bool monstersQuest = false;
    int difficulty = 0;  // only for a monsters quest, like `stage`
    int stage = 0;
};
