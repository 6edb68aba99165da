#pragma once

#include "Classes/MasterData/BlendData.h"
#include "Classes/MasterData/MasterTable.h"

// The recipes of the workshop.
class BlendMaster : public MasterTable<_BlendData>
{
public:
    BlendMaster();

    // For tests: all recipes of one _BlendData::kind, by id; and the same without a recipe 0.
    std::map<unsigned, _BlendData> getBlendSelectDataMap(int kind) const;
    std::vector<_BlendData> getBlendSelectDataVector(int kind) const;

private:
    _BlendData read(const Row& row) const override;
};
