#include "Classes/MasterData/MonstersQuestMaster.h"

#include <utility>

#include "GameLibs/GameData/Records.h"

namespace {

// A list that begins with 0 is empty.
std::set<unsigned> readIds(const Row& row, std::size_t column)
{
    const std::vector<unsigned> ids = row.ids(column, "_");
    return row.number(column) > 0 ? std::set<unsigned>(ids.begin(), ids.end())
                                  : std::set<unsigned>();
}

// The following lists end at the first 0.
std::vector<_monstersQuestRewardItem> readRewards(const Row& row, std::size_t column)
{
    std::vector<_monstersQuestRewardItem> rewards;
    for (const Row& reward : row.rows(column, "_", ":")) {
        if (reward.number(0) <= 0) break;
        rewards.push_back({reward.number(0), reward.number(1)});
    }
    return rewards;
}

std::map<int, double> readBonus(const Row& row, std::size_t column)
{
    std::map<int, double> bonus;
    for (const Row& piece : row.rows(column, "_", ":")) {
        if (piece.number(0) <= 0) break;
        bonus[piece.number(0)] = piece.decimal(1);
    }
    return bonus;
}

_monstersQuestMasterData readQuest(const Row& row)
{
    return {
        .group = row.id(1),
        .difficulty = row.id(2),
        .dungeons = row.ids(4, ":"),
        .members = readIds(row, 5),
        .rewards = readRewards(row, 6),
        .bonus = readBonus(row, 7),
        .maxDifficulty = row.number(8),
    };
}

}  // namespace

void MonstersQuestMaster::readAll(const std::vector<Row>& rows)
{
    _groups.clear();
    for (const Row& row : rows) {
        _monstersQuestMasterData quest = readQuest(row);
        _groups[quest.group].insert_or_assign(quest.difficulty, std::move(quest));
    }
}

const MonstersQuestMaster::Difficulties& MonstersQuestMaster::getMonstersQuestDataTribeGroup(
    unsigned group) const
{
    return valueAt(_groups, group);
}

const _monstersQuestMasterData& MonstersQuestMaster::getMonstersQuestDataTribeGroup(
    unsigned group, unsigned difficulty) const
{
    return valueAt(getMonstersQuestDataTribeGroup(group), difficulty);
}

double MonstersQuestMaster::getCompleteBonus(unsigned group, int kind, int step) const
{
    const auto difficulty = static_cast<unsigned>(step) - 1;
    const double bonus = valueAt(getMonstersQuestDataTribeGroup(group, difficulty).bonus, kind);
    return kind == kPower && bonus <= 0 ? 1 : bonus;
}

void MonstersQuestMaster::createMonstersQuestDialogData(unsigned group, unsigned difficulty,
                                                        unsigned stage)
{
    talks.clear();
    _stage.ask("&tribe_id=" + std::to_string(group) + "&difficulty=" + std::to_string(difficulty) +
               "&stage=" + std::to_string(stage));
}

bool MonstersQuestMaster::checkCreateMonstersQuestDialogData()
{
    return _stage.check([this](const Reply& reply) { talks = readTalks(reply, kFirstSpeaker); });
}
