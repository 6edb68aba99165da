#pragma once

#include "GameLibs/Common/Dialog.h"
#include "GameLibs/SubScene.h"

// Plays one talk after a run: the dungeon's own, or else the oldest pending one, such as a new
// level's. The next talk follows behind the curtain, or else the list that the player came from.
class AdventureDialog : public SubScene
{
public:
    void init() override;
    void proc() override;

private:
    Dialog::Lines findLines() const;
    void endTalk();
    void viewAddMonster(unsigned monsterId);
    void dropTalk();
    void returnDungeonSelect();
    void openNextScreen();

    enum class Step {
        Talking,
        Ended,   // waits for the open curtain
        Leaving  // after a popup if the talk brings something
    };

    Step _step = Step::Talking;
    bool _isAfterDungeon = false;
};
