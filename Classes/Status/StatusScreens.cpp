#include "Classes/Status/Status.h"

ScreenTable Status::screens()
{
    return {
        // One row for each screen.
    };
}
