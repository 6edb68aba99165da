#include "GameLibs/Widgets/ExTableView.h"

#include <algorithm>

using namespace engine;

// --- Size

void ExTableView::reload()
{
    const bool wasLong = minOffset() < 0;
    TableView::reload();
    const float rows = content()->size().height;
    const float height = std::min(rows, _space.height);
    setSize(_space.width, height);
    setPosition(_space.x, _space.y + (_space.height - height) * _alignment);
    if (!wasLong || minOffset() >= 0) scrollToTop();
}

void ExTableView::reloadFromTop()
{
    reload();
    scrollToTop();
}

void ExTableView::reloadInPlace()
{
    const float before = depth();
    reload();
    setDepth(before);
}

// --- Touches

int ExTableView::_partitionFromOffet(const TableCell& cell, Vec windowPoint) const
{
    const float x = cell.fromWindow(windowPoint).x;
    const int part = static_cast<int>(x * static_cast<float>(_partitions) / cell.size().width);
    return std::clamp(part, 0, _partitions - 1);
}

void ExTableView::cellPressed(TableCell* cell, const Touch& touch)
{
    _partition = _partitionFromOffet(*cell, touch.position);
    _touchPoint = touch.position;
    scalePart(*cell, _touchedScale);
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
