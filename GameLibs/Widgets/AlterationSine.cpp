#include "GameLibs/Widgets/AlterationSine.h"

#include "engine/Director.h"

using namespace engine;

namespace {

// The light's opacities, each shown for two steps.
constexpr std::uint8_t kOpacities[] = {255, 199, 143, 87, 31, 23, 79, 135, 191, 247};

}  // namespace

AlterationSine::AlterationSine()
    : AlterationSine(Sprite::create("alterationSineBase.png"),
                     Sprite::create("alterationSineLight.png"))
{
}

AlterationSine::AlterationSine(const Ref<Sprite>& base, const Ref<Sprite>& light)
{
    add(base);
    _light = add(light);
    if (!_light) return;
    _light->setTintsChildren(true);
    schedule(&AlterationSine::updateAnim);
}

void AlterationSine::updateAnim()
{
    _light->setOpacity(kOpacities[director().steps() / 2 % std::size(kOpacities)]);
}
