#pragma once

#include "engine/ScrollView.h"
#include "engine/Sprite.h"

// Two hopping arrows for a list without a scroll bar: one shows while there is more above, the
// other while there is more below. No screen uses them. They belong beside the list, in the same
// parent:
//
//     ScrollArrow* const arrows = add(ScrollArrow::create(*_list));
//     arrows->autoFitArrowPos();
//     arrows->startArrowAction(1);
class ScrollArrow : public engine::Node
{
public:
    static engine::Ref<ScrollArrow> create(const engine::ScrollView& list)
    {
        return engine::make<ScrollArrow>(list);
    }
    explicit ScrollArrow(const engine::ScrollView& list);

    // Places the arrows around a point, `gap` points apart.
    void setArrowPos(engine::Vec point, float gap);
    // Places them at the list's right edge, at its upper and its lower end.
    void autoFitArrowPos();
    // Shows the arrows, which hop once in so many seconds.
    void startArrowAction(float seconds);

private:
    void update();

    const engine::Weak<const engine::ScrollView> _list;
    engine::Sprite* _up;
    engine::Sprite* _down;
};
