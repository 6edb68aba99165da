#include "Classes/MasterData/ItemMaster.h"

#include <algorithm>

namespace {

// One number below 1 stands for all tribes.
std::vector<int> readTribes(const Row& row, std::size_t column)
{
    const std::vector<int> tribes = row.numbers(column, "_");
    return tribes.size() == 1 && tribes[0] < 1 ? std::vector<int>() : tribes;
}

// A summon stands in the list as "1", the third collaboration of a kind as "8_3". An empty list
// counts as "0".
std::vector<int> readSummons(const Row& row, std::size_t column, bool collaborations)
{
    std::vector<int> summons;
    const Row pieces(row.text(column), ":");
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        const Row piece = pieces.list(i, "_");
        if ((piece.size() > 1) == collaborations)
            summons.push_back(piece.number(collaborations ? 1 : 0));
    }
    return summons;
}

}  // namespace

ItemMaster::ItemMaster() : MasterTable("ItemMaster", 6, Empty::IsAnError)
{
}

_ItemData ItemMaster::read(const Row& row) const
{
    return {
        .id = row.id(0),
        .titleProgress = row.number(1),
        .image = row.id(2),
        .kind = row.number(3),
        .category = row.number(4),
        .name = std::string(row.text(5)),
        .text = row.lines(6),
        .source = row.lines(7),
        .salePrice = row.number(10),
        .rarity = row.number(11),
        .attack = row.number(12),
        .defence = row.number(13),
        .recipes = row.ids(14, "_"),
        .gaugeIncrease = row.number(15),
        .gaugeSpeed = row.decimal(16),
        .tribes = readTribes(row, 17),
        .commandId = row.number(18),
        .summons = readSummons(row, 19, false),
        .collaborations = readSummons(row, 19, true),
    };
}

std::vector<unsigned> ItemMaster::getItemSelectIDVector(int kind, int rarity,
                                                        const std::vector<int>& categories) const
{
    const auto hasCategory = [&categories](int category) {
        return categories.empty() || std::ranges::find(categories, category) != categories.end();
    };
    return idsWhere([&](const _ItemData& item) {
        return item.kind == kind && (rarity == 0 || item.rarity == rarity) &&
               hasCategory(item.category);
    });
}
