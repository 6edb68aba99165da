#include "Classes/MasterData/EvolveMaster.h"

EvolveMaster::EvolveMaster() : MasterTable("EvolveMaster", 13)
{
}

_EvolveData EvolveMaster::read(const Row& row) const
{
    const auto material = [&row](std::size_t column) {
        const Row piece = row.list(column, ":");
        return _MaterialData{piece.id(0), piece.number(1)};
    };
    return {
        .id = row.id(0),
        .from = row.id(1),
        .to = row.id(2),
        .materials = {material(3), material(4), material(5), material(6), material(7)},
        .price = row.number(8),
        .limited = row.flag(9),
        .window = readWindow(row, 10),
    };
}

void EvolveMaster::readAll(const std::vector<Row>& rows)
{
    MasterTable::readAll(rows);
    _recipes.clear();
    for (const auto& [id, recipe] : records()) {
        if (id != 0) _recipes[recipe.from].push_back(id);
    }
}

std::vector<unsigned> EvolveMaster::getEvolAfterList(unsigned monsterId, std::time_t now) const
{
    std::vector<unsigned> recipes = valueAt(_recipes, monsterId);
    std::erase_if(recipes, [&](unsigned id) {
        const _EvolveData& recipe = find(id);
        return recipe.limited && !recipe.window.holdsToEnd(now);
    });
    return recipes;
}
