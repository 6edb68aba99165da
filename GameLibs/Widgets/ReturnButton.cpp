#include "GameLibs/Widgets/ReturnButton.h"

#include "engine/Display.h"

using namespace engine;

namespace {

constexpr float kSlideSeconds = 0.15f;
constexpr float kUpperLift = 10;  // of the button's middle, from one height below the top

}  // namespace

ReturnButton::ReturnButton(Call<> press, Spot spot)
{
    const auto item = MenuItem::create({"returnButton.png", "returnButtonPop.png"}, press);
    const auto [width, height] = item->size();
    const float y =
        spot == LowerCorner ? height / 2 : display().windowSize().height - height + kUpperLift;
    const Vec end{width / 2, y};
    item->setPosition(end - Vec{0, height});
    item->run(moveTo(kSlideSeconds, end));
    add(item);
}
