#pragma once

#include "Classes/MasterData/CommandData.h"
#include "Classes/MasterData/MasterTable.h"

// What weapons let monsters do in battle.
class CommandMaster : public MasterTable<_CommandData>
{
public:
    CommandMaster();

private:
    _CommandData read(const Row& row) const override;
};
