#pragma once

#include "Classes/Land/MonsterListScreen.h"

// The monster box: all monsters, each with a popup that makes it a favourite or not.
class MonsterList : public MonsterListScreen
{
public:
    MonsterList();

private:
    void viewSelectMonster(unsigned uniqueId) override;
    void pushReturnButton() override;
};
