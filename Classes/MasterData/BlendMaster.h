#pragma once

#include <vector>

#include "Classes/MasterData/BlendData.h"
#include "Classes/MasterData/MasterTable.h"

// The recipes of the workshop.
class BlendMaster : public MasterTable<_BlendData>
{
public:
    BlendMaster();

    // The recipes for one kind of product.
    std::vector<unsigned> getBlendSelectDataVector(int kind) const
    {
        return idsWhere(
            [kind](const _BlendData& recipe) { return recipe.kind == kind && recipe.id != 0; });
    }

private:
    _BlendData read(const Row& row) const override;
};
