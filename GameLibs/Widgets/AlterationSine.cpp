#include "GameLibs/Widgets/AlterationSine.h"

#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Director.h"

using namespace engine;

namespace {

constexpr Vec kButtonPart{0.15f, 1};
constexpr int kStepsPerOpacity = 2;
constexpr std::uint8_t kOpacities[] = {255, 199, 143, 87, 31, 23, 79, 135, 191, 247};

}  // namespace

AlterationSine* AlterationSine::viewSine(Node& button)
{
    return addAt(button, make<AlterationSine>(), LayoutUtility::placeOn(button, kButtonPart));
}

AlterationSine::AlterationSine()
{
    addPicture(*this, "alterationSineBase.png", {});
    _light = addPicture(*this, "alterationSineLight.png", {});
    schedule(&AlterationSine::updateAnim);
}

void AlterationSine::updateAnim()
{
    _light->setOpacity(kOpacities[director().steps() / kStepsPerOpacity % std::size(kOpacities)]);
}
