#include "Classes/MasterData/DungeonMaster.h"

#include <algorithm>

namespace {

constexpr std::size_t kFirstIdList = 9;  // column
constexpr std::size_t kIdLists = 10;
constexpr int kMostRepeats = 1000;  // caps the count of one id, which the server could garble

// "101:2_102:1" is 101, 101, 102; a "0" ends the list.
std::vector<unsigned> readIdList(const Row& row, std::size_t column)
{
    std::vector<unsigned> ids;
    for (const Row& piece : row.rows(column, "_", ":")) {
        if (piece.id(0) == 0) break;
        ids.insert(ids.end(), std::clamp(piece.number(1), 0, kMostRepeats), piece.id(0));
    }
    return ids;
}

std::vector<std::vector<unsigned>> readIdLists(const Row& row)
{
    std::vector<std::vector<unsigned>> lists;
    for (std::size_t i = 0; i < kIdLists; ++i) {
        lists.push_back(readIdList(row, kFirstIdList + i));
    }
    return lists;
}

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
        .text = std::string(row.text(5)),
        .series = row.number(6),
        .actionPoints = row.number(7),
        .stageCount = row.id(8),
        .idLists = readIdLists(row),
        .nextDungeon = row.id(19),
        .bossSpecials = readBossSpecials(row, 20),
        .heroDialogue = row.number(21),
        .twoParties = row.flag(25),
    };
}
