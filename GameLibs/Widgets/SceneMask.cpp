#include "GameLibs/Widgets/SceneMask.h"

#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

Ref<Sprite> createSceneMask(Size size, std::uint8_t opacity)
{
    const Ref<Sprite> mask = createPicture("sceneMask.png");
    const auto [width, height] = mask->size();
    if (width > 0 && height > 0) mask->setScale(size.width / width, size.height / height);
    mask->setAnchor(pivot::kBottomLeft);
    mask->setOpacity(opacity);
    return mask;
}
