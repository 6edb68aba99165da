#pragma once

#include "engine/TableView.h"

// A list whose cells hold several things side by side. The screen finds out which of them was
// touched:
//
//     _table = add(ExTableView::create(this, {320, 300}, 2));
//     ...
//     void tableCellTouched(TableView*, TableCell* cell) override
//     {
//         open(cell->index() * 2 + _table->partition());
//     }
//
// A thing that has the tag kPartTag and its number grows under the finger by itself.
class ExTableView : public engine::TableView
{
public:
    static constexpr int kPartTag = 100;

    // Every cell is cut into so many equal parts, from left to right.
    template <class Screen>
    static engine::Ref<ExTableView> create(Screen* screen, engine::Size size, int partitions = 1)
    {
        const auto table = engine::make<ExTableView>(screen, size, partitions);
        table->reload();
        return table;
    }

    template <class Screen>
    ExTableView(Screen* screen, engine::Size size, int partitions)
        : TableView(screen, size), _partitions(partitions)
    {
    }

    // Of the last touch that was on a cell: which part that was, counted from 0, and where.
    int partition() const { return _partition; }
    engine::Vec touchPoint() const { return _touchPoint; }

protected:
    void cellPressed(engine::TableCell* cell, const engine::Touch& touch) override;
    void cellLetGo(engine::TableCell* cell) override;

private:
    void scalePart(const engine::TableCell& cell, float scale) const;

    int _partitions;
    int _partition = 0;
    engine::Vec _touchPoint;
};
