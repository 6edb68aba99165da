#include "GameLibs/Widgets/ExTableView.h"

#include <algorithm>
#include <utility>

#include "GameLibs/Widgets/LongPress.h"
#include "GameLibs/Widgets/ScrollBar.h"

using namespace engine;

ExTableView::ExTableView(Rect space, float rowHeight, int partitions, float alignment)
    : ScrollView({space.width, space.height}),
      _space(space),
      _rowHeight(rowHeight),
      _partitions(partitions),
      _alignment(alignment)
{
    ScrollBar::addTo(*this);
}

void ExTableView::reload()
{
    letGo();
    const float before = depth();
    _cells.assign(static_cast<std::size_t>(numberOfCellsInTableView()), nullptr);
    content()->removeAll();
    const float rows = static_cast<float>(_cells.size()) * _rowHeight;
    const float height = std::min(rows, _space.height);
    setSize(_space.width, height);
    setPosition(_space.x, _space.y + (_space.height - height) * _alignment);
    setContentSize({_space.width, rows});
    moveTo(nearest(minOffset() + before));
}

void ExTableView::reloadFromTop()
{
    reload();
    scrollToTop();
}

// --- Rows

Node* ExTableView::cell(int index) const
{
    return index >= 0 && index < cellCount() ? _cells[static_cast<std::size_t>(index)] : nullptr;
}

int ExTableView::indexAt(Vec point) const
{
    const auto [width, height] = content()->size();
    const bool isInside = point.x >= 0 && point.x <= width && point.y >= 0 && point.y < height;
    return isInside ? static_cast<int>(point.y / _rowHeight) : -1;
}

void ExTableView::scrolled()
{
    for (int i = 0; i < cellCount(); ++i) {
        const float low = offset() + static_cast<float>(i) * _rowHeight;
        const bool isInSight = low + _rowHeight > 0 && low < size().height;
        if (isInSight && !cell(i)) show(i);
        if (!isInSight && cell(i)) hide(i);
    }
}

void ExTableView::show(int index)
{
    Node* const cell = content()->add(tableCellAtIndex(index));
    cell->setPosition(0, static_cast<float>(index) * _rowHeight);
    cell->setSize(_space.width, _rowHeight);
    _cells[static_cast<std::size_t>(index)] = cell;
}

void ExTableView::hide(int index)
{
    if (index == _touched) letGo();
    content()->remove(std::exchange(_cells[static_cast<std::size_t>(index)], nullptr));
}

// --- Parts of a row

int ExTableView::_partitionFromOffet(const Node& cell, Vec windowPoint) const
{
    const float x = cell.fromWindow(windowPoint).x;
    const int part = static_cast<int>(x * static_cast<float>(_partitions) / cell.size().width);
    return std::clamp(part, 0, _partitions - 1);
}

void ExTableView::scalePart(const Node& cell, float scale) const
{
    if (Node* const part = cell.child(kPartTag + _partition)) part->setScale(scale);
}

// --- Touches

void ExTableView::letGo()
{
    const int index = std::exchange(_touched, -1);
    if (index < 0) return;
    scalePart(*cell(index), 1);
    tableCellUnhighlight();
}

bool ExTableView::touchBegan(const Touch& touch)
{
    if (!ScrollView::touchBegan(touch)) return false;
    if (fingers() > 1) {
        letGo();
        return true;
    }
    const int index = indexAt(content()->fromWindow(touch.position));
    const Node* const row = cell(index);
    _touched = row ? index : -1;
    if (!row) return true;
    _partition = _partitionFromOffet(*row, touch.position);
    _touchPoint = touch.position;
    scalePart(*row, _touchedScale);
    tableCellTouchBegan(index);
    return true;
}

void ExTableView::touchMoved(const Touch& touch)
{
    ScrollView::touchMoved(touch);
    // The table follows a finger sooner, but a tap that slips a little still counts.
    if (hasMoved() && (touch.position - touch.start).length() >= LongPress::kSlip) letGo();
}

void ExTableView::touchEnded(const Touch& touch)
{
    const int index = follows(touch) ? _touched : -1;
    ScrollView::touchEnded(touch);
    if (index < 0) return;
    letGo();
    if (isShown() && holds(touch.position)) tableCellTouched();
}

void ExTableView::touchCancelled(const Touch& touch)
{
    ScrollView::touchCancelled(touch);
    letGo();
}

void ExTableView::onExit()
{
    ScrollView::onExit();
    letGo();
}
