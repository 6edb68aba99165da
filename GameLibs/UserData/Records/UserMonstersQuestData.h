#pragma once

// How far the player has come in the quest of one tribe.
struct UserMonstersQuestData
{
    unsigned tribe = 0;
    unsigned difficulty = 0;  // the current one; 0: not released
    bool allCleared = false;
};

struct UserMonstersQuestStageData
{
    unsigned tribe = 0;
    unsigned difficulty = 0;
    unsigned cleared = 0;  // stages
    unsigned entries = 0;
};
