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

    const engine::ScrollView& _list;  // the parent
    engine::Sprite* _top;
    engine::Sprite* _middle;
    engine::Sprite* _bottom;
};
