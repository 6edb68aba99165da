#pragma once

#include "engine/ScrollView.h"
#include "engine/Sprite.h"

// How far a list has been scrolled, at its right edge. While everything fits there is nothing to
// see:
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
    // A hop takes so many seconds.
    static ScrollArrow* addTo(engine::ScrollView& list, float hopSeconds)
    {
        return list.add(engine::make<ScrollArrow>(list, hopSeconds));
    }

    ScrollArrow(const engine::ScrollView& list, float hopSeconds);

    // Elsewhere within the list: one above the other, so far apart.
    void setArrowPos(engine::Vec middle, float gap);

private:
    engine::Sprite* addArrow(float hopHeight, float hopSeconds);
    void update();

    const engine::ScrollView& _list;  // it holds this
    engine::Sprite* _up;
    engine::Sprite* _down;
};
