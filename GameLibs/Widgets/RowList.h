#pragma once

#include <functional>

#include "GameLibs/Widgets/ExTableView.h"

class LongPress;

// The space between footer and stage, in which most screens have their list.
engine::Rect listSpace();

// The list of nearly every screen: it fits or scrolls, and counts its entries from the top.
//
//     _list = add(RowList::create(this, {
//         .count = [this] { return _areas.size(); },
//         .create = [this](std::size_t index) { return createRow(_areas[index]); },
//         .chosen = [this](std::size_t index) { choose(_areas[index]); }}));
//
// After the entries have changed, reload() shows them.
class RowList : public ExTableView
{
public:
    static constexpr float kRowHeight = 64;

    // The position of a list that is shorter than its space.
    enum class Align {
        Middle,  // on a tall screen, up to four rows stand 26 points higher
        ExactMiddle,
        Top
    };

    struct Rows
    {
        std::function<std::size_t()> count;
        // Makes an entry, whose position counts from the middle of its place; null leaves the place
        // empty. Called only for entries that come into sight.
        std::function<engine::Ref<engine::Node>(std::size_t index)> create;
        // By a tap. Without it the entries are only to be looked at.
        std::function<void(std::size_t index)> chosen = {};
        // An entry for which this returns false neither grows under the finger nor is chosen.
        std::function<bool(std::size_t index)> isEnabled = {};
        std::function<void(std::size_t index)> refused = {};  // by a tap on such an entry
        std::function<void(std::size_t index)> held = {};     // by a long press of `holdFrames`
        int holdFrames = 0;
        int columns = 1;  // entries side by side; two are made narrower where the list scrolls
        float rowHeight = kRowHeight;
        engine::Rect space = listSpace();
        Align align = Align::Middle;
    };

    // None of the functions is called once `screen` has gone.
    static engine::Ref<RowList> create(const engine::Object* screen, Rows rows);
    // A list of one panel or text, which takes no taps and scrolls where it is taller than `space`.
    // `height` is in points; 0 stands for the content's own.
    static engine::Ref<RowList> createPane(const engine::Ref<engine::Node>& content, Align align,
                                           engine::Rect space = listSpace(), float height = 0);

    RowList(const engine::Object* screen, Rows rows);

    void reload() override;

private:
    int numberOfCellsInTableView() override;
    engine::Ref<engine::Node> tableCellAtIndex(int cell) override;
    void tableCellTouchBegan(int cell) override;
    void tableCellUnhighlight() override;
    void tableCellTouched() override;

    std::size_t entryAt(int cell, int column) const;
    bool has(std::size_t index) const;
    bool isEnabled(std::size_t index) const;
    void holdEntry();

    const engine::Weak<const engine::Object> _screen;
    const Rows _rows;
    LongPress* _press;
    std::size_t _pressed = 0;  // the entry under the finger
    bool _wasHeld = false;     // the present touch has become a long press
};
