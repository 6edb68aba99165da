#include "Classes/MasterData/CharacterMaster.h"

#include <algorithm>

namespace {

constexpr int kCarriesTreasures = 3;
constexpr std::size_t kTreasures = 16;  // column
constexpr std::size_t kLast = 20;       // of a monster without treasures

// A column for each kind of treasure.
std::vector<std::vector<_TreasureData>> readTreasures(const Row& row, std::size_t kinds)
{
    std::vector<std::vector<_TreasureData>> treasures(kinds);
    for (std::size_t i = 0; i < kinds; ++i) {
        for (const Row& piece : row.rows(kTreasures + 1 + i, "_", ":")) {
            treasures[i].push_back(
                {piece.number(0), piece.number(1), piece.number(2), piece.number(3)});
        }
    }
    return treasures;
}

}  // namespace

CharacterMaster::CharacterMaster() : MasterTable("CharacterMaster", 2)
{
}

_CharacterData CharacterMaster::read(const Row& row) const
{
    const bool carriesTreasures = row.number(5) == kCarriesTreasures;
    const auto treasureIds = carriesTreasures ? row.numbers(kTreasures, "_") : std::vector<int>();
    // An enemy without any still has one column for them.
    const std::size_t last =
        carriesTreasures ? kTreasures + 1 + std::max<std::size_t>(treasureIds.size(), 1) : kLast;
    return {
        .id = row.id(0),
        .name = std::string(row.text(1)),
        .group = row.id(2),
        .image = row.id(3),
        .presentation = row.number(4),
        .kind = row.number(5),
        .type = row.number(6),
        .skillId = row.number(7),
        .rarity = row.number(8),
        .column9 = std::string(row.text(9)),
        .attack = row.number(10),
        .defence = row.number(11),
        .attackGrowth = row.number(12),
        .defenceGrowth = row.number(13),
        .maxLevel = row.number(14),
        .column15 = row.number(15),
        .treasureIds = treasureIds,
        .treasures = readTreasures(row, treasureIds.size()),
        .column20 = row.number(last),
        .urSkillId = row.number(last + 1),
        .enemyActions = row.numbers(last + 2, "_"),
    };
}
