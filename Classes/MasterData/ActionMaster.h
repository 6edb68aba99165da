#pragma once

#include "Classes/MasterData/ActionData.h"
#include "Classes/MasterData/MasterTable.h"

// What enemies can do in battle.
class ActionMaster : public MasterTable<_ActionData>
{
public:
    ActionMaster();

private:
    _ActionData read(const Row& row) const override;
};
