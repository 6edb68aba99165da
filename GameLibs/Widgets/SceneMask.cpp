#include "GameLibs/Widgets/SceneMask.h"

#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

Ref<Sprite> createSceneMask(Size size, std::uint8_t opacity)
{
    const Ref<Sprite> mask = createPicture("sceneMask.png");
    mask->setPart({0, 0, size.width, size.height});
    mask->setAnchor(pivot::kBottomLeft);
    mask->setOpacity(opacity);
    return mask;
}
