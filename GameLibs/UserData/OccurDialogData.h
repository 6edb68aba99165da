#pragma once

// A talk that waits to be shown.
struct _OccurDialogData
{
    int kind = 0;  // 1 dungeon clear, 3 level up, 4 level 21
    unsigned id = 0;
};
