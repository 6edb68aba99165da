#pragma once

#include "engine/ScrollView.h"
#include "engine/Sprite.h"

// A scroll bar at a list's right edge, hidden while the whole list fits:
//
//     ScrollBar::addTo(*_table);
class ScrollBar : public engine::Node
{
public:
    // `inset`: keeps the bar off the border of a frame that is as wide as the list.
    static void addTo(engine::ScrollView& list, float inset = 0)
    {
        list.add(engine::make<ScrollBar>(list))->setPosition(-inset, 0);
    }

    explicit ScrollBar(const engine::ScrollView& list);

private:
    void update();

    const engine::ScrollView& _list;  // the parent
    engine::Sprite* _top;
    engine::Sprite* _middle;
    engine::Sprite* _bottom;
};
