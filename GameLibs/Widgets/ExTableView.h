#pragma once

#include "GameLibs/Widgets/ScrollBar.h"
#include "engine/TableView.h"

// The table under RowList.h, which screens use instead. The table lies in a space between header
// and footer. It is as tall as its rows where they fit; otherwise it scrolls, with a bar at its
// side. The lowest row has the index 0. A row may hold several things side by side, and the screen
// finds out which of them was touched:
//
//     _list = add(ExTableView::create(this, {0, 56, 320, 236}, 2));
//     ...
//     void tableCellTouched(TableView*, TableCell* cell) override
//     {
//         open(cell->index() * 2 + _list->partition());
//     }
//
// Each part has the tag kPartTag plus its number, and grows under the finger.
class ExTableView : public engine::TableView
{
public:
    static constexpr int kPartTag = 100;

    // Every row is cut into `partitions` equal parts. `alignment` places a list that is less tall
    // than its space: 1 at the top, 0 at the bottom.
    template <class Screen>
    static engine::Ref<ExTableView> create(Screen* screen, engine::Rect space, int partitions = 1,
                                           float alignment = 1)
    {
        const auto list = engine::make<ExTableView>(screen, space, partitions, alignment);
        list->reload();
        return list;
    }

    template <class Screen>
    ExTableView(Screen* screen, engine::Rect space, int partitions, float alignment)
        : TableView(screen, {space.width, space.height}),
          _space(space),
          _alignment(alignment),
          _partitions(partitions)
    {
        ScrollBar::addTo(*this);
    }

    void reload() override;
    void scrollToTop() { setOffset(minOffset()); }
    // Shows changed rows from the top.
    void reloadFromTop();
    // The same at the present distance from the top, as far as the rows reach.
    void reloadInPlace();
    void setTouchedScale(float scale) { _touchedScale = scale; }

    // The last touch on a row: its part, counted from 0, and its window point.
    int partition() const { return _partition; }
    engine::Vec touchPoint() const { return _touchPoint; }

protected:
    void cellPressed(engine::TableCell* cell, const engine::Touch& touch) override;
    void cellLetGo(engine::TableCell* cell) override;

private:
    int _partitionFromOffet(const engine::TableCell& cell, engine::Vec windowPoint) const;
    void scalePart(const engine::TableCell& cell, float scale) const;

    const engine::Rect _space;
    const float _alignment;
    const int _partitions;
    float _touchedScale = 1.05f;
    int _partition = 0;
    engine::Vec _touchPoint;
};
