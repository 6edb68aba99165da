#pragma once

#include "Classes/MasterData/MasterRows.h"

// The quests of the monsters, by tribe and difficulty.
class MonstersQuestMaster : public MasterRows
{
public:
    MonstersQuestMaster() : MasterRows("MonstersQuestMaster", 15) {}

private:
    void readAll(const std::vector<Row>& rows) override;
};
