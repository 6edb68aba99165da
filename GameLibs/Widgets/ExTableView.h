#pragma once

#include <vector>

#include "engine/ScrollView.h"

// The table under RowList.h, which screens use. It lies in a space between header and footer. It is
// as tall as its rows where they fit; otherwise it scrolls, with a bar at its side. Only rows in
// sight exist. The lowest row has the index 0.
//
// A row may hold several things side by side, its parts. Each has the tag kPartTag plus its number,
// and grows under the finger.
class ExTableView : public engine::ScrollView
{
public:
    static constexpr int kPartTag = 100;

    // Empty until the first reload. Every row is cut into `partitions` equal parts. `alignment`
    // places a list that is less tall than its space: 1 at the top, 0 at the bottom.
    ExTableView(engine::Rect space, float rowHeight, int partitions, float alignment);

    // Counts the rows again, and makes those in sight anew: at the present distance from the top,
    // as far as the rows reach. A row under a finger is let go.
    virtual void reload();
    void scrollToTop() { setOffset(minOffset()); }
    // Shows changed rows from the top.
    void reloadFromTop();
    void setTouchedScale(float scale) { _touchedScale = scale; }

    // Null for a row out of sight.
    engine::Node* cell(int index) const;
    // The row that covers a point of the content, or -1.
    int indexAt(engine::Vec point) const;

    // The last touch on a row: its part, counted from 0, and its window point.
    int partition() const { return _partition; }
    engine::Vec touchPoint() const { return _touchPoint; }

    bool touchBegan(const engine::Touch& touch) override;
    void touchMoved(const engine::Touch& touch) override;
    void touchEnded(const engine::Touch& touch) override;
    void touchCancelled(const engine::Touch& touch) override;

protected:
    virtual int numberOfCellsInTableView() = 0;
    virtual engine::Ref<engine::Node> tableCellAtIndex(int index) = 0;
    virtual void tableCellTouchBegan(int index) = 0;
    // The finger has lifted, or has begun to scroll the table.
    virtual void tableCellUnhighlight() = 0;
    // The finger has lifted without having scrolled the table.
    virtual void tableCellTouched() = 0;

    int cellCount() const { return static_cast<int>(_cells.size()); }
    void scrolled() override;
    void onExit() override;

private:
    void show(int index);
    void hide(int index);
    void letGo();
    int _partitionFromOffet(const engine::Node& cell, engine::Vec windowPoint) const;
    void scalePart(const engine::Node& cell, float scale) const;

    const engine::Rect _space;
    const float _rowHeight;
    const int _partitions;
    const float _alignment;

    std::vector<engine::Node*> _cells;  // null for those out of sight
    int _touched = -1;                  // the row under the finger; -1: none
    float _touchedScale = 1.05f;
    int _partition = 0;
    engine::Vec _touchPoint;
};
