#pragma once

#include <vector>

#include "Classes/Battle/Rules/Marks.h"
#include "GameLibs/Stage/ViewAnime.h"

// The icons of lasting effects below the life gauges, and the row of the party's ailments at the
// view's lower edge.
class StatusIcons
{
public:
    explicit StatusIcons(ViewAnime& stage) : _stage(stage) {}

    // Does nothing while the marks stay the same.
    void show(const battle::StatusMarks& marks);

private:
    ViewAnime& _stage;
    battle::StatusMarks _shown;
    std::vector<engine::Weak<engine::Sprite>> _icons;  // by row of the icons' table
};
