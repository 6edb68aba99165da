/*
 * Puts pictures and colour sheets on a stage through add(), which keeps a reference to each until
 * removeAll() lets go of them.
 */
#include "GameLibs/Common/Summon/StageProps.h"

#include <utility>

#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/SceneMask.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Display.h"

using namespace engine;

Ref<Sprite> StageProps::addPicture(const std::string& name, int z, Vec place)
{
    return add(createPicture(name), z, place);
}

Ref<ColorLayer> StageProps::addSheet(Color color, int z)
{
    // The sheet's own position is handed back to add(), whose default would move it to the origin.
    const Ref<ColorLayer> sheet = createStageSheet(color, 0);
    return add(sheet, z, sheet->position());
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
