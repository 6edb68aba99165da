#include "GameLibs/Pictures/StonePrice.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

void createStoneNumIcon(Node& parent, Vec place, int count, float countScale)
{
    constexpr float kStoneScale = 0.7f;
    Sprite* const stone = addPicture(parent, picture::kStone, place);
    stone->setScale(kStoneScale);
    place.x += stone->size().width * kStoneScale / 2;
    place.x +=
        addLabel(parent, "×", yellowText(11), place, pivot::kLeft)->size().width * countScale;
    addLabel(parent, CPPMyStd::createNumberWithComma(count), yellowText(11 * countScale), place,
             pivot::kLeft);
}
