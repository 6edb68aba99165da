#include "Classes/MasterData/CharacterMaster.h"

#include <algorithm>

namespace {

constexpr std::size_t kTreasureColumn = 16;
constexpr std::size_t kTailColumn = 20;  // without treasures

// The images that come with the application, in ascending order.
constexpr unsigned kOwnImages[] = {
    1,      2,      3,      4,      5,      101,    121,    122,    124,    141,    142,    161,
    181,    201,    202,    221,    241,    262,    281,    301,    321,    322,    341,    361,
    382,    100001, 100004, 100012, 100013, 100015, 100021, 100022, 100023, 100024, 100025, 100026,
    100031, 100032, 100033, 100034, 100035, 100036, 100081, 100082, 100083, 100084, 100085, 100086,
    100093, 100094, 100096, 100103, 100104, 100115, 100121, 100122, 333333};

// The first of the last three columns. An enemy's treasures stand before them: a list of their
// kinds, and a column for each kind, but at least one.
std::size_t tailColumn(const Row& row)
{
    if (row.number(5) != _CharacterData::kEnemyKind) return kTailColumn;
    const std::size_t kinds = row.numbers(kTreasureColumn, "_").size();
    return kTreasureColumn + 1 + std::max<std::size_t>(kinds, 1);
}

}  // namespace

CharacterMaster::CharacterMaster() : MasterTable("CharacterMaster", 2, Empty::IsAnError)
{
}

_CharacterData CharacterMaster::read(const Row& row) const
{
    const std::size_t tail = tailColumn(row);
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
        .attack = row.number(10),
        .defence = row.number(11),
        .attackGrowth = row.number(12),
        .defenceGrowth = row.number(13),
        .maxLevel = row.number(14),
        .urSkillId = row.number(tail + 1),
        .enemyActions = row.numbers(tail + 2, "_"),
    };
}

bool CharacterMaster::checkResourceImageCharacter(unsigned id, bool byImage) const
{
    if (byImage) return id != 0 && std::ranges::binary_search(kOwnImages, find(id).image);
    if (id >= 101 && id <= 451) return id % 5 != 0 && id != 422 && id != 432 && id != 442;
    return (id >= 1 && id <= 5) || (id >= 100'001 && id <= 1'000'175);
}
