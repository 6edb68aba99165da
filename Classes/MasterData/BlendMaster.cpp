#include "Classes/MasterData/BlendMaster.h"

BlendMaster::BlendMaster() : MasterTable("BlendMaster", 1)
{
}

_BlendData BlendMaster::read(const Row& row) const
{
    return {
        .id = row.id(0),
        .kind = row.number(1),
        .category = row.number(2),
        .rarity = row.number(3),
        .price = row.number(4),
        .materials = readMaterials(row, 5),
        .seconds = row.number(6),
        .productId = row.id(7),
        .productCount = row.number(8),
    };
}

std::map<unsigned, _BlendData> BlendMaster::getBlendSelectDataMap(int kind) const
{
    std::map<unsigned, _BlendData> recipes = records();
    std::erase_if(recipes, [kind](const auto& entry) { return entry.second.kind != kind; });
    return recipes;
}

std::vector<_BlendData> BlendMaster::getBlendSelectDataVector(int kind) const
{
    std::vector<_BlendData> recipes;
    for (const auto& [id, recipe] : getBlendSelectDataMap(kind)) {
        if (id != 0) recipes.push_back(recipe);
    }
    return recipes;
}
