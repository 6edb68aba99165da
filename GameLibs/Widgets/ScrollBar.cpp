#include "GameLibs/Widgets/ScrollBar.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr float kBarWidth = 0.7f;  // of its pictures'
constexpr float kHop = 10;

bool fits(const ScrollView& list)
{
    return list.minOffset() >= 0;
}

}  // namespace

// --- The bar

ScrollBar::ScrollBar(const ScrollView& list) : _list(list)
{
    _middle = add(make<Sprite>(Texture::load("scrollBarVal.png")));
    _top = add(make<Sprite>(Texture::load("scrollBarEdge.png")));
    _bottom = add(make<Sprite>(Texture::load("scrollBarEdge.png")));
    _middle->setAnchor(1, 1);
    _top->setAnchor(1, 0);
    _bottom->setAnchor(1, 1);
    _bottom->setFlipY(true);
    _top->setScale(kBarWidth, 1);
    _bottom->setScale(kBarWidth, 1);
    update();
    schedule(&ScrollBar::update);
}

// Pulled beyond an end, the bar is pushed together there.
void ScrollBar::update()
{
    setVisible(!fits(_list));
    if (fits(_list)) return;
    const auto [width, height] = _list.size();
    const float edge = _top->size().height;
    const float track = height - 2 * edge;
    const float length = track * track / _list.content()->size().height;
    const float highest = height - edge;
    const float lowest = edge + length;  // for its upper end

    const float share = _list.offset() / _list.minOffset();
    const float wanted = share * highest + (1 - share) * lowest;
    const float beyond = std::max({wanted - highest, lowest - wanted, 0.0f});
    const float shown = std::max(0.0f, length - beyond);
    const float top = std::clamp(wanted, edge + shown, highest);
    _top->setPosition(width, top);
    _middle->setPosition(width, top);
    _middle->setScale(kBarWidth, shown / _middle->size().height);
    _bottom->setPosition(width, top - shown);
}

// --- The arrows

ScrollArrow::ScrollArrow(const ScrollView& list, float hopSeconds)
    : _list(list), _up(addArrow(kHop, hopSeconds)), _down(addArrow(-kHop, hopSeconds))
{
    const auto [width, height] = _up->size();
    _down->setRotation(180);
    _up->setPosition(list.size().width - width / 2, list.size().height - height);
    _down->setPosition(list.size().width - width / 2, height);
    update();
    schedule(&ScrollArrow::update);
}

Sprite* ScrollArrow::addArrow(float hopHeight, float hopSeconds)
{
    Sprite* const arrow = add(make<Sprite>(Texture::load("arrow.png")));
    arrow->run(repeatForever(jumpBy(hopSeconds, {}, hopHeight)));
    return arrow;
}

void ScrollArrow::setArrowPos(Vec middle, float gap)
{
    _up->setPosition(middle + Vec{0, gap / 2});
    _down->setPosition(middle - Vec{0, gap / 2});
}

void ScrollArrow::update()
{
    _up->setVisible(!fits(_list) && _list.offset() > _list.minOffset());
    _down->setVisible(!fits(_list) && _list.offset() < _list.maxOffset());
}
