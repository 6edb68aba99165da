#pragma once

#include <ctime>

#include "Classes/Status/Union/StatusUtil.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "engine/Sprite.h"

// Another player in a union list: leader, name, the figure that the list is sorted by, and the time
// until the leader can be a guest again.
class UnionListCell : public engine::Sprite
{
public:
    UnionListCell(const MasterData& master, const StatusUtil::UnionData& row,
                  StatusUtil::SortKind sortKind);

private:
    void addLine(const std::string& key, float y, const engine::Ref<ExLabel>& value, float right,
                 const std::string& unit = {});
    void addSortedFigure(const MasterData& master, const StatusUtil::UnionData& row,
                         StatusUtil::SortKind sortKind);
    void addRestTime();
    void resetCellSpriteTime();

    const std::time_t _restEnd;
    ExLabel* _restNumber = nullptr;
    ExLabel* _restUnit = nullptr;
};
