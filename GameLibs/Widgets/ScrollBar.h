#pragma once

#include "engine/ScrollView.h"
#include "engine/Sprite.h"

// A scroll bar at a list's right edge, hidden while the whole list fits:
//
//     ScrollBar::addTo(*_table);
class ScrollBar : public engine::Node
{
public:
    static void addTo(engine::ScrollView& list) { list.add(engine::make<ScrollBar>(list)); }

    explicit ScrollBar(const engine::ScrollView& list);

private:
    void update();

    const engine::ScrollView& _list;  // it holds this
    engine::Sprite* _top;
    engine::Sprite* _middle;
    engine::Sprite* _bottom;
};

// Two arrows that hop while there is more to see above or below, at the ends of the same edge.
class ScrollArrow : public engine::Node
{
public:
    // Adds the arrows to a list. One hop takes `hopSeconds`.
    static ScrollArrow* addTo(engine::ScrollView& list, float hopSeconds)
    {
        return list.add(engine::make<ScrollArrow>(list, hopSeconds));
    }

    ScrollArrow(const engine::ScrollView& list, float hopSeconds);

    // Moves the arrows within the list: one above the other around `middle`, `gap` points apart.
    void setArrowPos(engine::Vec middle, float gap);

private:
    engine::Sprite* addArrow(float hopHeight, float hopSeconds);
    void update();

    const engine::ScrollView& _list;  // it holds this
    engine::Sprite* _up;
    engine::Sprite* _down;
};
