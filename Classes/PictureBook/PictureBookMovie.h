#pragma once

#include "Classes/PictureBook/BookScreen.h"

// The story scenes. An open one is replayed in the adventure, which then returns to this list.
class PictureBookMovie : public BookScreen
{
public:
    void init() override;

private:
    void selectMovie(Place scene);
};
