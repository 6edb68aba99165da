#include "GameLibs/Widgets/Mascot.h"

#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr char kPicture[] = "connectFernandes.png";

}  // namespace

Sprite* addJumpingMascot(Node& parent, Vec place, float height)
{
    Sprite* const mascot = addPicture(parent, kPicture, place);
    mascot->run(repeatForever(jumpBy(1, {}, height)));
    return mascot;
}

Sprite* addSpinningMascot(Node& parent, Vec place, float degreesPerSecond)
{
    Sprite* const mascot = addPicture(parent, kPicture, place);
    mascot->run(repeatForever(rotateBy(1, degreesPerSecond)));
    return mascot;
}
