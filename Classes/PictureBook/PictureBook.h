#pragma once

#include "GameLibs/Scene.h"

// The book of all that the player has collected and seen. Its screens pass their choices on through
// UserPictureBook::pictureBookState, which outlives the area.
class PictureBook : public Scene
{
public:
    static constexpr char NOT_ENTER[] = "???";  // the caption of a talk that isn't reached yet
    static constexpr char NOT_DATA[] = "データが設定されていません";  // of a talk without a title

    static ScreenTable screens();

    PictureBook() : Scene(screens()) {}
};
