#pragma once

// How far the player has come in the quest of one tribe.
struct UserMonstersQuestData
{
    unsigned difficulty = 0;  // the current one; 0: not released
    bool allCleared = false;
};

// The same for one of its difficulties.
struct UserMonstersQuestStageData
{
    unsigned cleared = 0;  // stages
    unsigned entries = 0;
};
