#include "Classes/MasterData/DungeonMaster.h"

namespace {

std::vector<SpecialData> readBossSpecials(const Row& row, std::size_t column)
{
    std::vector<SpecialData> bosses;
    for (const Row& piece : row.rows(column, "_", ":")) {
        SpecialData& boss = bosses.emplace_back();
        boss.monsterId = piece.id(0);
        for (std::size_t i = 1; i < piece.size(); ++i) {
            boss.types.push_back(piece.number(i));
        }
    }
    return bosses;
}

}  // namespace

DungeonMaster::DungeonMaster() : MasterTable("DungeonMaster", 4, Empty::IsAnError)
{
}

DungeonData DungeonMaster::read(const Row& row) const
{
    return {
        .id = row.id(0),
        .area = row.id(1),
        .background = row.id(2),
        .music = row.numbers(3, ":"),
        .name = std::string(row.text(4)),
        .series = row.number(6),
        .actionPoints = row.number(7),
        .nextDungeon = row.id(19),
        .bossSpecials = readBossSpecials(row, 20),
        .heroDialogue = row.number(21),
        .twoParties = row.flag(25),
    };
}
