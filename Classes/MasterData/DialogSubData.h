#pragma once

#include <string>

// A talk that the picture book can play again.
struct _DialogSubData
{
    int type = 0;
    unsigned id = 0;
    std::string title;
    int background = 0;
    int backgroundFlag = 0;
    int event = 0;  // 0: none
    bool monstersQuest = false;
    int difficulty = 0;  // of that quest
    int stage = 0;
};
