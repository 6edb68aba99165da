#pragma once

#include "Classes/MasterData/ActionData.h"
#include "Classes/MasterData/MasterTable.h"

// The actions of enemies in battle.
class ActionMaster : public MasterTable<_ActionData>
{
public:
    ActionMaster();

private:
    _ActionData read(const Row& row) const override;
};
