#include "Classes/Land/Land.h"

ScreenTable Land::screens()
{
    return {
        // One row for each screen.
    };
}
