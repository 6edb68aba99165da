#include "Classes/MasterData/DialogSubMaster.h"

#include "GameLibs/GameData/Records.h"

namespace {

_DialogSubData readTitle(const Row& row)
{
    const Row stage = row.list(7, "_");
    return {
        .type = row.number(0),
        .id = row.id(1),
        .title = std::string(row.text(2)),
        .background = row.number(3),
        .backgroundFlag = row.number(4),
        .event = row.number(5),
        .monstersQuest = row.flag(6),
        .difficulty = stage.number(0),
        .stage = stage.number(1),
    };
}

}  // namespace

void DialogSubMaster::readAll(const std::vector<Row>& rows)
{
    _titles.clear();
    _eventTitles.clear();
    _questTitles.clear();
    for (const Row& row : rows) {
        const _DialogSubData title = readTitle(row);
        if (title.monstersQuest) {
            _questTitles[title.id].push_back(title);
        } else {
            auto& byType = title.event == 0 ? _titles : _eventTitles;
            byType[title.type].insert_or_assign(title.id, title);
        }
    }
}

const DialogSubMaster::Titles& DialogSubMaster::titles(int kind) const
{
    return valueAt(_titles, kind);
}

const DialogSubMaster::Titles& DialogSubMaster::eventTitles(int scene) const
{
    return valueAt(_eventTitles, scene);
}

const std::vector<_DialogSubData>& DialogSubMaster::questTitles(unsigned group) const
{
    return valueAt(_questTitles, group);
}
