#pragma once

#include <string>
#include <vector>

#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/TextStyle.h"
#include "engine/Sprite.h"

// Adds the large panel of the status window, the help and the terms of use to a screen.
engine::Sprite* addStatusPanel(engine::Node& screen);

struct TextLines
{
    engine::Rect space;  // within the panel
    float lineHeight;
    TextStyle style;
    float margin = 0;       // left and right of the text
    std::string rule = {};  // a picture under each line
};
// Adds a text that scrolls line by line. A line that is too wide shrinks.
RowList* addTextLines(engine::Node& panel, std::vector<std::string> lines, const TextLines& layout);

// Adds the large panel with a text in it.
void addTextPanel(engine::Node& screen, std::vector<std::string> lines, float fontSize);
