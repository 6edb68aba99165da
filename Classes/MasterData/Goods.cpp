#include "Classes/MasterData/Goods.h"

#include "GameLibs/Core/Reply.h"

std::vector<_MaterialData> readMaterials(const Row& row, std::size_t column)
{
    std::vector<_MaterialData> materials;
    for (const Row& piece : row.rows(column, "_", ":")) {
        materials.push_back({piece.id(0), piece.number(1)});
    }
    return materials;
}

std::vector<Goods> readGoods(const Row& row, std::size_t column)
{
    std::vector<Goods> goods;
    for (const Row& piece : row.rows(column, "_", ":")) {
        if (piece.number(0) > 0) {
            goods.push_back({piece.number(0), piece.number(1), piece.number(2)});
        }
    }
    return goods;
}
