#include "GameLibs/Widgets/ExTableView.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr float kTouchedScale = 1.05f;

}  // namespace

void ExTableView::cellPressed(TableCell* cell, const Touch& touch)
{
    const float x = cell->fromWindow(touch.position).x;
    const int part = static_cast<int>(x * static_cast<float>(_partitions) / cell->size().width);
    _partition = std::clamp(part, 0, _partitions - 1);
    _touchPoint = touch.position;
    scalePart(*cell, kTouchedScale);
    TableView::cellPressed(cell, touch);
}

void ExTableView::cellLetGo(TableCell* cell)
{
    scalePart(*cell, 1);
    TableView::cellLetGo(cell);
}

void ExTableView::scalePart(const TableCell& cell, float scale) const
{
    if (Node* const part = cell.child(kPartTag + _partition)) part->setScale(scale);
}
