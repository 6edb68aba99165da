#pragma once

#include "Classes/MasterData/CommandData.h"
#include "Classes/MasterData/MasterTable.h"

// The battle commands that weapons give to monsters.
class CommandMaster : public MasterTable<_CommandData>
{
public:
    CommandMaster();

private:
    _CommandData read(const Row& row) const override;
};
