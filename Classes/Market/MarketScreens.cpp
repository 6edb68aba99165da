#include "Classes/Market/Market.h"

ScreenTable Market::screens()
{
    return {
        // One row for each screen.
    };
}
