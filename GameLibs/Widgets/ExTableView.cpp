#include "GameLibs/Widgets/ExTableView.h"

#include <algorithm>

#include "GameLibs/Widgets/LongPress.h"
#include "GameLibs/Widgets/ScrollBar.h"

using namespace engine;

ExTableView::ExTableView(Rect space, int partitions, float alignment)
    : ScrollView({space.width, space.height}),
      _space(space),
      _alignment(alignment),
      _partitions(partitions)
{
    ScrollBar::addTo(*this);
}

void ExTableView::setSource(const Object* screen, TableSource* source)
{
    _screen = screen;
    _source = source;
}

void ExTableView::reload()
{
    const bool scrolledBefore = minOffset() < 0;
    _touched = nullptr;
    while (!_shown.empty()) {
        hide(_shown.begin()->second.get());
    }
    _edges = {0};
    const int count = source() ? source()->numberOfCellsInTableView(this) : 0;
    for (int i = 0; i < count; ++i) {
        _edges.push_back(_edges.back() + source()->cellSizeForTable(this, i).height);
    }
    const float height = std::min(_edges.back(), _space.height);
    setSize(_space.width, height);
    setPosition(_space.x, _space.y + (_space.height - height) * _alignment);
    setContentSize({_space.width, _edges.back()});
    if (scrolledBefore && minOffset() < 0) {
        scrolled();
    } else {
        scrollToTop();
    }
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

// --- Cells

TableCell* ExTableView::cell(int index) const
{
    const auto place = _shown.find(index);
    return place == _shown.end() ? nullptr : place->second.get();
}

int ExTableView::indexAt(Vec point)
{
    const auto above = std::upper_bound(_edges.begin(), _edges.end(), point.y);
    if (above == _edges.begin() || above == _edges.end() || !source()) return -1;
    const int index = static_cast<int>(above - _edges.begin()) - 1;
    const float width = source()->cellSizeForTable(this, index).width;
    return point.x >= 0 && point.x <= width ? index : -1;
}

void ExTableView::hide(TableCell* cell)
{
    if (_touched.get() == cell) letGo();
    _shown.erase(cell->index());
    content()->remove(cell);
}

// Removes the cells that went out of sight, and creates those that came into sight.
void ExTableView::scrolled()
{
    const float low = -offset();
    const auto edge = [this](auto place) { return static_cast<int>(place - _edges.begin()); };
    const int first = edge(std::upper_bound(_edges.begin(), _edges.end(), low)) - 1;
    const int end =
        std::min(edge(std::lower_bound(_edges.begin(), _edges.end(), low + size().height)),
                 edge(_edges.end()) - 1);
    std::vector<TableCell*> left;
    for (const auto& [index, cell] : _shown) {
        if (index < first || index >= end) left.push_back(cell.get());
    }
    for (TableCell* cell : left) {
        hide(cell);
    }
    for (int i = std::max(0, first); i < end && source(); ++i) {
        if (_shown.contains(i)) continue;
        const Ref<TableCell> cell = source()->tableCellAtIndex(this, i);
        if (!cell) continue;
        cell->_index = i;
        cell->setPosition(0, _edges[i]);
        cell->setSize(source()->cellSizeForTable(this, i));
        _shown[i] = cell;
        content()->add(cell);
    }
}

// --- Parts of a cell

int ExTableView::_partitionFromOffet(const TableCell& cell, Vec windowPoint) const
{
    const float x = cell.fromWindow(windowPoint).x;
    const int part = static_cast<int>(x * static_cast<float>(_partitions) / cell.size().width);
    return std::clamp(part, 0, _partitions - 1);
}

void ExTableView::scalePart(const TableCell& cell, float scale) const
{
    if (Node* const part = cell.child(kPartTag + _partition)) part->setScale(scale);
}

// --- Touches

void ExTableView::letGo()
{
    const Ref<TableCell> cell = _touched.lock();
    _touched = nullptr;
    if (!cell) return;
    scalePart(*cell, 1);
    if (TableSource* screen = source()) screen->tableCellUnhighlight(this, cell.get());
}

bool ExTableView::touchBegan(const Touch& touch)
{
    if (!ScrollView::touchBegan(touch)) return false;
    if (fingers() > 1) {
        letGo();
        return true;
    }
    const Ref<TableCell> cell(this->cell(indexAt(content()->fromWindow(touch.position))));
    _touched = cell.get();
    if (!cell) return true;
    _partition = _partitionFromOffet(*cell, touch.position);
    _touchPoint = touch.position;
    scalePart(*cell, _touchedScale);
    if (TableSource* screen = source()) screen->tableCellHighlight(this, cell.get());
    if (TableSource* screen = source()) screen->tableCellTouchBegan(this, cell.get());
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
    const Ref<TableCell> cell = follows(touch) ? _touched.lock() : nullptr;
    ScrollView::touchEnded(touch);
    if (!cell) return;
    letGo();
    if (!isShown() || !holds(touch.position)) return;
    if (TableSource* screen = source()) screen->tableCellTouched(this, cell.get());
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
