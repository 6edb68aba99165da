#include "Classes/PictureBook/PictureBook.h"

ScreenTable PictureBook::screens()
{
    return {
        // One row for each screen.
    };
}
