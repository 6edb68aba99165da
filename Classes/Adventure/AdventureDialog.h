#pragma once

#include "GameLibs/Common/Dialog.h"
#include "GameLibs/SubScene.h"

// One talk after a run: the dungeon's own, or else the oldest of those that wait, such as a new
// level's. Behind the curtain it gives way to the next talk, or to the list the player came from.
class AdventureDialog : public SubScene
{
public:
    void init() override;
    void proc() override;
    void leave() override;

private:
    Dialog::Lines findLines() const;
    void endTalk();
    void viewAddMonster(unsigned monsterId);
    void dropTalk();
    void returnDungeonSelect();
    void goOn();

    enum class Step { Talking, Ended, Telling, Closing } _step = Step::Talking;
    bool _isAfterDungeon = false;
    engine::Weak<Dialog> _dialog;
};
