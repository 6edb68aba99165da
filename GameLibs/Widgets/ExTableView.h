#pragma once

#include <map>
#include <vector>

#include "engine/ScrollView.h"

class ExTableView;

// One row of a table.
class TableCell : public engine::Node
{
public:
    int index() const { return _index; }

private:
    friend class ExTableView;
    int _index = -1;
};

// A screen implements this to fill its tables and to hear of touches on their cells.
class TableSource
{
public:
    virtual int numberOfCellsInTableView(ExTableView* table) = 0;
    virtual engine::Size cellSizeForTable(ExTableView* table, int index) = 0;
    virtual engine::Ref<TableCell> tableCellAtIndex(ExTableView* table, int index) = 0;

    virtual void tableCellTouchBegan(ExTableView*, TableCell*) {}
    // The finger let go of the cell without having scrolled the table.
    virtual void tableCellTouched(ExTableView*, TableCell*) {}
    // A cell is highlighted while the finger rests on it and hasn't scrolled the table.
    virtual void tableCellHighlight(ExTableView*, TableCell*) {}
    virtual void tableCellUnhighlight(ExTableView*, TableCell*) {}

protected:
    ~TableSource() = default;
};

// The table under RowList.h, which screens use instead. The table lies in a space between header
// and footer. It is as tall as its rows where they fit; otherwise it scrolls, with a bar at its
// side. Only rows in sight exist. The lowest row has the index 0. A row may hold several things
// side by side, and the screen finds out which of them was touched:
//
//     _list = add(ExTableView::create(this, {0, 56, 320, 236}, 2));
//     ...
//     void tableCellTouched(ExTableView*, TableCell* cell) override
//     {
//         open(cell->index() * 2 + _list->partition());
//     }
//
// Each part has the tag kPartTag plus its number, and grows under the finger.
class ExTableView : public engine::ScrollView
{
public:
    static constexpr int kPartTag = 100;

    // Every row is cut into `partitions` equal parts. `alignment` places a list that is less tall
    // than its space: 1 at the top, 0 at the bottom. The table may outlive the screen.
    template <class Screen>
    static engine::Ref<ExTableView> create(Screen* screen, engine::Rect space, int partitions = 1,
                                           float alignment = 1)
    {
        const auto list = engine::make<ExTableView>(space, partitions, alignment);
        list->setSource(screen, screen);
        list->reload();
        return list;
    }

    // Empty until it has a source and is reloaded.
    ExTableView(engine::Rect space, int partitions, float alignment);

    // Asks the source for count, sizes and cells again. A table that scrolled before keeps its
    // offset, and any other one shows its top.
    virtual void reload();
    void scrollToTop() { setOffset(minOffset()); }
    // Shows changed rows from the top.
    void reloadFromTop();
    // The same at the present distance from the top, as far as the rows reach.
    void reloadInPlace();
    void setTouchedScale(float scale) { _touchedScale = scale; }

    // Null for a cell out of sight.
    TableCell* cell(int index) const;
    // The cell that covers a point of the content, or -1.
    int indexAt(engine::Vec point);

    // The last touch on a row: its part, counted from 0, and its window point.
    int partition() const { return _partition; }
    engine::Vec touchPoint() const { return _touchPoint; }

    bool touchBegan(const engine::Touch& touch) override;
    void touchMoved(const engine::Touch& touch) override;
    void touchEnded(const engine::Touch& touch) override;
    void touchCancelled(const engine::Touch& touch) override;

protected:
    // `source` isn't asked any more once `screen` has been destroyed.
    void setSource(const engine::Object* screen, TableSource* source);
    TableSource* source() const { return _screen ? _source : nullptr; }

    void scrolled() override;
    void onExit() override;

private:
    void hide(TableCell* cell);
    void letGo();
    int _partitionFromOffet(const TableCell& cell, engine::Vec windowPoint) const;
    void scalePart(const TableCell& cell, float scale) const;

    engine::Weak<const engine::Object> _screen;
    TableSource* _source = nullptr;
    const engine::Rect _space;
    const float _alignment;
    const int _partitions;

    std::vector<float> _edges{0};  // the lower edge of each cell, and the upper one of the last
    std::map<int, engine::Ref<TableCell>> _shown;
    engine::Weak<TableCell> _touched;
    float _touchedScale = 1.05f;
    int _partition = 0;
    engine::Vec _touchPoint;
};
