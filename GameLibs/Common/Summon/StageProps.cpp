#include "GameLibs/Common/Summon/StageProps.h"

#include <utility>

#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Display.h"

using namespace engine;

Ref<Sprite> StageProps::addPicture(const std::string& name, int z, Vec place)
{
    return add(createPicture(name), z, place);
}

Ref<ColorLayer> StageProps::addSheet(Color color, int z)
{
    const Size size{display().windowSize().width, kStageHeight};
    return add(make<ColorLayer>(color, 0, size), z, {-size.width / 2, -size.height / 2});
}

void StageProps::hideAll()
{
    for (const Ref<Node>& node : _nodes) {
        node->setVisible(false);
    }
}

void StageProps::removeAll()
{
    for (const Ref<Node>& node : std::exchange(_nodes, {})) {
        node->removeFromParent();
    }
}
