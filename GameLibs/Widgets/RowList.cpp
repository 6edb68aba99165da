#include "GameLibs/Widgets/RowList.h"

#include <cmath>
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

// Translates between the table's cells, counted from the bottom, and the screen's entries.
class RowList::Source : public Object, public TableSource
{
public:
    Source(const Object* screen, Rows rows) : rows(std::move(rows)), _screen(screen) {}

    bool has(std::size_t index) const { return _screen && index < rows.count(); }
    bool isEnabled(std::size_t index) const
    {
        return rows.chosen && has(index) && (!rows.isEnabled || rows.isEnabled(index));
    }
    std::size_t entryAt(int cell, int column) const
    {
        return static_cast<std::size_t>((_cells - 1 - cell) * rows.columns + column);
    }
    int cells() const { return _cells; }

    int numberOfCellsInTableView(ExTableView*) override
    {
        const int entries = _screen ? static_cast<int>(rows.count()) : 0;
        return _cells = (entries + rows.columns - 1) / rows.columns;
    }

    Size cellSizeForTable(ExTableView*, int) override
    {
        return {rows.space.width, rows.rowHeight};
    }

    Ref<TableCell> tableCellAtIndex(ExTableView*, int cellIndex) override
    {
        const auto cell = make<TableCell>();
        const float width = rows.space.width / static_cast<float>(rows.columns);
        const bool scrolls = static_cast<float>(_cells) * rows.rowHeight > rows.space.height;
        // Two columns are buttons that fill the list's width. More are icons, or parts of a row.
        const bool leavesBarRoom = scrolls && rows.columns == 2;
        for (int column = 0; column < rows.columns; ++column) {
            const std::size_t index = entryAt(cellIndex, column);
            if (!has(index)) break;
            // The holder grows under the finger, so that an entry may have a scale of its own.
            Node* const holder =
                cell->add(make<Node>(), 0, isEnabled(index) ? kPartTag + column : kNoTag);
            holder->setPosition(width * (static_cast<float>(column) + 0.5f), rows.rowHeight / 2);
            Node* const entry = holder->add(rows.create(index));
            if (entry && leavesBarRoom) LayoutUtility::fitWidth(*entry, width - kBarRoom);
        }
        return cell;
    }

    const Rows rows;

private:
    const Weak<const Object> _screen;
    int _cells = 0;
};

Ref<RowList> RowList::create(const Object* screen, Rows rows)
{
    const float depth = rows.depth ? *rows.depth : 0;
    const auto list = make<RowList>(make<Source>(screen, std::move(rows)));
    list->reload();
    list->setDepth(depth);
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

RowList::RowList(const Ref<Source>& source)
    : ExTableView(source.get(), source->rows.space, source->rows.columns,
                  source->rows.align == Align::Top ? 1 : 0.5f),
      _rows(source),
      _press(add(make<LongPress>(source->rows.holdFrames, Call<>{this, [this] { holdEntry(); }})))
{
}

RowList::~RowList() = default;

void RowList::reload()
{
    ExTableView::reload();
    const Rows& rows = _rows->rows;
    const float lift = tallScreenLift(_rows->cells());
    const bool hasRoom = size().height + 2 * lift <= rows.space.height;
    if (rows.align == Align::Middle && hasRoom) setPosition(position() + Vec{0, lift});
}

void RowList::scrolled()
{
    ExTableView::scrolled();
    if (float* const depth = _rows->rows.depth) *depth = std::trunc(this->depth());
}

// --- Touches

void RowList::cellPressed(TableCell* cell, const Touch& touch)
{
    ExTableView::cellPressed(cell, touch);
    _pressed = _rows->entryAt(cell->index(), partition());
    _wasHeld = false;
    if (_rows->rows.held) _press->begin(touch.position);
}

void RowList::cellLetGo(TableCell* cell)
{
    _press->end();
    ExTableView::cellLetGo(cell);
}

void RowList::cellTouched(TableCell*)
{
    if (_wasHeld || !_rows->has(_pressed)) return;
    const auto& tapped = _rows->isEnabled(_pressed) ? _rows->rows.chosen : _rows->rows.refused;
    if (tapped) tapped(_pressed);
}

void RowList::holdEntry()
{
    _wasHeld = true;
    if (_rows->has(_pressed)) _rows->rows.held(_pressed);
}
