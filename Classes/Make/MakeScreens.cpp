#include "Classes/Make/Make.h"

ScreenTable Make::screens()
{
    return {
        // One row for each screen.
    };
}
