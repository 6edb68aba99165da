#include "GameLibs/Widgets/ReturnButton.h"

#include "GameLibs/Widgets/Bands.h"
#include "engine/Display.h"

using namespace engine;

namespace {

constexpr float kSlideSeconds = 0.15f;
constexpr float kHeadline = 30;

float middleY(ReturnButton::Spot spot, float height)
{
    const float top = display().windowSize().height;
    switch (spot) {
        case ReturnButton::BelowHeadline:
            return top - kHeaderHeight - kHeadline;
        case ReturnButton::BelowHeader:
            return top - kHeaderHeight;
        case ReturnButton::BesideHeader:
            return top - height + 10;
        case ReturnButton::Corner:
            break;
    }
    return height / 2;
}

}  // namespace

ReturnButton::ReturnButton(Call<> press, Spot spot)
{
    const auto item = MenuItem::create({"returnButton.png", "returnButtonPop.png"}, press);
    const auto [width, height] = item->size();
    const Vec end{width / 2, middleY(spot, height)};
    item->setPosition(end - Vec{0, height});
    item->run(moveTo(kSlideSeconds, end));
    add(item);
}
