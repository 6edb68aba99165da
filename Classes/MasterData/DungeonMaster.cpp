#include "Classes/MasterData/DungeonMaster.h"

#include <algorithm>

namespace {

constexpr std::size_t kFirstBoss = 9;  // column
constexpr std::size_t kBosses = 10;
constexpr int kMostSpecials = 1000;  // of a kind

// "101:2_102:1" is 101, 101, 102; a "0" ends the list.
std::vector<unsigned> readSpecials(const Row& row, std::size_t column)
{
    std::vector<unsigned> specials;
    for (const Row& piece : row.rows(column, "_", ":")) {
        if (piece.id(0) == 0) break;
        specials.insert(specials.end(), std::clamp(piece.number(1), 0, kMostSpecials), piece.id(0));
    }
    return specials;
}

std::vector<std::vector<unsigned>> readBosses(const Row& row)
{
    std::vector<std::vector<unsigned>> bosses;
    for (std::size_t i = 0; i < kBosses; ++i) {
        bosses.push_back(readSpecials(row, kFirstBoss + i));
    }
    return bosses;
}

std::vector<SpecialData> readEnemyActions(const Row& row, std::size_t column)
{
    std::vector<SpecialData> enemies;
    for (const Row& piece : row.rows(column, "_", ":")) {
        SpecialData& enemy = enemies.emplace_back();
        enemy.monsterId = piece.id(0);
        for (std::size_t i = 1; i < piece.size(); ++i) {
            enemy.actions.push_back(piece.number(i));
        }
    }
    return enemies;
}

}  // namespace

DungeonMaster::DungeonMaster() : MasterTable("DungeonMaster", 4)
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
        .text = std::string(row.text(5)),
        .series = row.number(6),
        .actionPoints = row.number(7),
        .column8 = row.id(8),
        .bossSpecials = readBosses(row),
        .nextDungeon = row.id(19),
        .enemyActions = readEnemyActions(row, 20),
        .heroDialogue = row.number(21),
        .column22 = row.number(22),
        .column23 = row.id(23),
        .column24 = row.number(24),
        .twoParties = row.flag(25),
    };
}
