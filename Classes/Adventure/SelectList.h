#pragma once

#include <string>

#include "GameLibs/Common/Lesson.h"
#include "GameLibs/SubScene.h"
#include "GameLibs/Widgets/RowList.h"

// The base of the lists from which the player picks a continent, an area or a dungeon.
class SelectList : public SubScene
{
protected:
    // Shows the rows in place of the present list.
    void showList(RowList::Rows rows);

    // Adds a pulsing button at the stage's right edge. `picture` has no ".png"; `row` counts from 0
    // at the top.
    engine::Node* addSideButton(const std::string& picture, int row, engine::Call<> press);

    // Plays a step of the tutorial over the list. `dialogEnd` is called behind the closed curtain.
    void startLesson(Lesson::Plan plan, std::function<void()> dialogEnd);

    UserAdventureData& _record = _user.adventure.adventureData;
    RowList* _list = nullptr;
};
