#pragma once

#include "Classes/MasterData/BlendData.h"
#include "Classes/MasterData/MasterTable.h"

// The recipes of the workshop.
class BlendMaster : public MasterTable<_BlendData>
{
public:
    BlendMaster();

private:
    _BlendData read(const Row& row) const override;
};
