#pragma once

#include <map>
#include <vector>

#include "engine/ScrollView.h"

namespace engine {

class TableView;

// One row of a table.
class TableCell : public Node
{
public:
    int index() const { return _index; }

private:
    friend class TableView;
    int _index = -1;
};

// A screen implements this to fill its tables and to hear of touches on their cells.
class TableSource
{
public:
    virtual int numberOfCellsInTableView(TableView* table) = 0;
    virtual Size cellSizeForTable(TableView* table, int index) = 0;
    virtual Ref<TableCell> tableCellAtIndex(TableView* table, int index) = 0;

    virtual void tableCellTouchBegan(TableView*, TableCell*) {}
    // The finger let go of the cell without having scrolled the table.
    virtual void tableCellTouched(TableView*, TableCell*) {}
    // A cell is highlighted while the finger rests on it and hasn't scrolled the table.
    virtual void tableCellHighlight(TableView*, TableCell*) {}
    virtual void tableCellUnhighlight(TableView*, TableCell*) {}

protected:
    ~TableSource() = default;
};

// A list of cells that scrolls. Only cells in sight exist. Index 0 is the lowest one.
class TableView : public ScrollView
{
public:
    // Returns a filled table, scrolled to its top. The table may outlive the screen.
    template <class Screen>
    static Ref<TableView> create(Screen* screen, Size size)
    {
        const auto table = make<TableView>(screen, size);
        table->reload();
        return table;
    }

    // Empty until the first reload.
    template <class Screen>
    TableView(Screen* screen, Size size, Ref<Node> content = nullptr)
        : ScrollView(size, std::move(content)), _screen(screen), _source(screen)
    {
    }

    // Asks the source for count, sizes and cells again. The scroll offset keeps its value.
    virtual void reload();

    // Null for a cell out of sight.
    TableCell* cell(int index) const;
    // The cell that covers a point of the content, or -1.
    int indexAt(Vec point);

    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void touchCancelled(const Touch& touch) override;

protected:
    // Null once the screen has been destroyed.
    TableSource* source() const { return _screen ? _source : nullptr; }

    // Touch events of a cell, for subclasses that also report where it was touched.
    virtual void cellPressed(TableCell* cell, const Touch& touch);
    virtual void cellLetGo(TableCell* cell);
    virtual void cellTouched(TableCell* cell, const Touch& touch);

    void scrolled() override;
    void onExit() override;

private:
    void hide(TableCell* cell);
    void letGo();

    Weak<const Object> _screen;
    TableSource* _source;
    std::vector<float> _edges{0};  // the lower edge of each cell, and the upper one of the last
    std::map<int, Ref<TableCell>> _shown;
    Weak<TableCell> _touched;
};

}  // namespace engine
