#include "GameLibs/Widgets/RowList.h"

#include <utility>

#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/LayoutUtility.h"
#include "GameLibs/Widgets/LongPress.h"
#include "engine/Display.h"

using namespace engine;

namespace {

constexpr float kBarRoom = 8;  // between columns, and thus beside the last one for the scroll bar

}  // namespace

Rect listSpace()
{
    return {0, kFooterHeight, display().windowSize().width, stageBottom() - kFooterHeight};
}

Ref<RowList> RowList::create(const Object* screen, Rows rows)
{
    const auto list = make<RowList>(screen, std::move(rows));
    list->reload();
    return list;
}

Ref<RowList> RowList::createPane(const Ref<Node>& content, Align align, Rect space, float height)
{
    return create(content.get(), {.count = [] { return 1; },
                                  .create = [content](std::size_t) { return content; },
                                  .rowHeight = height > 0 ? height : content->size().height,
                                  .space = space,
                                  .align = align});
}

RowList::RowList(const Object* screen, Rows rows)
    : ExTableView(rows.space, rows.rowHeight, rows.columns, rows.align == Align::Top ? 1 : 0.5f),
      _screen(screen),
      _rows(std::move(rows)),
      _press(add(make<LongPress>(_rows.holdFrames, Call<>{this, [this] { holdEntry(); }})))
{
}

void RowList::reload()
{
    ExTableView::reload();
    const float lift = tallScreenLift(cellCount());
    const bool hasRoom = size().height + 2 * lift <= _rows.space.height;
    if (_rows.align == Align::Middle && hasRoom) setPosition(position() + Vec{0, lift});
}

// --- Entries, which the table has in cells, counted from the bottom

std::size_t RowList::entryAt(int cell, int column) const
{
    return static_cast<std::size_t>((cellCount() - 1 - cell) * _rows.columns + column);
}

bool RowList::has(std::size_t index) const
{
    return _screen && index < _rows.count();
}

bool RowList::isEnabled(std::size_t index) const
{
    return _rows.chosen && has(index) && (!_rows.isEnabled || _rows.isEnabled(index));
}

int RowList::numberOfCellsInTableView()
{
    const int entries = _screen ? static_cast<int>(_rows.count()) : 0;
    return (entries + _rows.columns - 1) / _rows.columns;
}

Ref<Node> RowList::tableCellAtIndex(int cellIndex)
{
    const auto cell = make<Node>();
    const float width = _rows.space.width / static_cast<float>(_rows.columns);
    const bool scrolls = minOffset() < 0;
    // Two columns are buttons that fill the list's width. More are icons, or parts of a row.
    const bool leavesBarRoom = scrolls && _rows.columns == 2;
    for (int column = 0; column < _rows.columns; ++column) {
        const std::size_t index = entryAt(cellIndex, column);
        if (!has(index)) break;
        // The holder grows under the finger, so that an entry may have a scale of its own.
        Node* const holder =
            cell->add(make<Node>(), 0, isEnabled(index) ? kPartTag + column : kNoTag);
        holder->setPosition(width * (static_cast<float>(column) + 0.5f), _rows.rowHeight / 2);
        Node* const entry = holder->add(_rows.create(index));
        if (entry && leavesBarRoom) LayoutUtility::fitWidth(*entry, width - kBarRoom);
    }
    return cell;
}

// --- Touches

void RowList::tableCellTouchBegan(int cell)
{
    _pressed = entryAt(cell, partition());
    _wasHeld = false;
    if (_rows.held) _press->begin(touchPoint());
}

void RowList::tableCellUnhighlight()
{
    _press->end();
}

void RowList::tableCellTouched()
{
    if (_wasHeld || !has(_pressed)) return;
    const auto& tapped = isEnabled(_pressed) ? _rows.chosen : _rows.refused;
    if (tapped) tapped(_pressed);
}

void RowList::holdEntry()
{
    _wasHeld = true;
    if (has(_pressed)) _rows.held(_pressed);
}
