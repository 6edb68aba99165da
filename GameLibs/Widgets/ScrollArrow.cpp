#include "GameLibs/Widgets/ScrollArrow.h"

#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr float kHopHeight = 10;

}  // namespace

ScrollArrow::ScrollArrow(const ScrollView& list) : _list(&list)
{
    _up = add(createPicture("arrow.png"));
    _down = add(createPicture("arrow.png"));
    _down->setRotation(180);
    _up->setVisible(false);
    _down->setVisible(false);
}

void ScrollArrow::setArrowPos(Vec point, float gap)
{
    _up->setPosition(point + Vec{0, gap / 2});
    _down->setPosition(point - Vec{0, gap / 2});
}

void ScrollArrow::autoFitArrowPos()
{
    if (!_list) return;
    const auto [width, height] = _list->size();
    const Size arrow = _up->size();
    const Vec middle{width - arrow.width / 2, height / 2};
    setArrowPos(_list->position() + middle, height - 2 * arrow.height);
}

void ScrollArrow::startArrowAction(float seconds)
{
    _up->run(repeatForever(jumpBy(seconds, {}, kHopHeight)));
    _down->run(repeatForever(jumpBy(seconds, {}, -kHopHeight)));
    update();
    schedule(&ScrollArrow::update);
}

void ScrollArrow::update()
{
    const bool scrolls = _list && _list->minOffset() < _list->maxOffset();
    _up->setVisible(scrolls && _list->offset() > _list->minOffset());
    _down->setVisible(scrolls && _list->offset() < _list->maxOffset());
}
