#include "GameLibs/Widgets/ScrollBar.h"

#include <algorithm>

#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr float kWidthScale = 0.7f;

bool fits(const ScrollView& list)
{
    return list.minOffset() >= 0;
}

}  // namespace

ScrollBar::ScrollBar(const ScrollView& list) : _list(list)
{
    _middle = add(createPicture("scrollBarVal.png"));
    _top = add(createPicture("scrollBarEdge.png"));
    _bottom = add(createPicture("scrollBarEdge.png"));
    _middle->setAnchor(1, 1);
    _top->setAnchor(1, 0);
    _bottom->setAnchor(1, 1);
    _bottom->setFlipY(true);
    _top->setScale(kWidthScale, 1);
    _bottom->setScale(kWidthScale, 1);
    update();
    schedule(&ScrollBar::update);
}

// The bar shrinks while the list is pulled beyond an end.
void ScrollBar::update()
{
    setVisible(!fits(_list));
    if (fits(_list)) return;
    const auto [width, height] = _list.size();
    const float edge = _top->size().height;
    const float track = height - 2 * edge;
    const float length = track * track / _list.content()->size().height;
    const float highest = height - edge;
    const float lowest = edge + length;  // both for the bar's upper end

    const float share = _list.offset() / _list.minOffset();
    const float wanted = share * highest + (1 - share) * lowest;
    const float beyond = std::max({wanted - highest, lowest - wanted, 0.0f});
    const float shown = std::max(0.0f, length - beyond);
    const float top = std::clamp(wanted, edge + shown, highest);
    _top->setPosition(width, top);
    _middle->setPosition(width, top);
    _middle->setScale(kWidthScale, shown / _middle->size().height);
    _bottom->setPosition(width, top - shown);
}
