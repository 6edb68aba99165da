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

Ref<ColorLayer> createStageSheet(Color color, std::uint8_t opacity, float height)
{
    const Size size{display().windowSize().width, height};
    const auto sheet = make<ColorLayer>(color, opacity, size);
    sheet->setPosition(-size.width / 2, -size.height / 2);
    return sheet;
}
