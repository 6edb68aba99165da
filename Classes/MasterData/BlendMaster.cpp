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
