#pragma once

#include "Classes/csvData/DialogMaster.h"

// A talk that waits to be shown.
struct _OccurDialogData
{
    DialogMaster::Kind kind{};
    unsigned id = 0;
};
