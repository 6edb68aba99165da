#include "Classes/Battle/Show/Flourishes.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Widgets/ScreenTools.h"

using CPPMyStd::randInt;
using namespace engine;

namespace {

// The sparkle shrinks and fades at a random place, and then at the next.
void resetShine(Sprite& sparkle, Size area, float seconds)
{
    sparkle.setPosition(static_cast<float>(randInt(0, static_cast<int>(area.width))),
                        static_cast<float>(randInt(0, static_cast<int>(area.height))));
    sparkle.setScale(1);
    sparkle.setOpacity(255);
    const float next = static_cast<float>(randInt(3, 5)) / 10;
    sparkle.run(
        sequence(together(scaleTo(seconds, 0.1f), fadeOut(seconds)),
                 call(&sparkle, [&sparkle, area, next] { resetShine(sparkle, area, next); })));
}

}  // namespace

Size belowBattleView()
{
    const Size window = display().windowSize();
    return {window.width, window.height - kBattleView.height};
}

Action dropAndSquash(Vec place)
{
    return sequence(moveTo(1, place), scaleTo(0.3f, 1, 0.1f), scaleTo(0.3f, 1, 1));
}

Ref<Node> createShine(Rect area, int sparkles)
{
    const auto shine = make<Node>();
    shine->setPosition(area.x, area.y);
    for (int i = 0; i < sparkles; ++i) {
        resetShine(*addPicture(*shine, "shine.png", {}), {area.width, area.height}, 0.3f);
    }
    return shine;
}

Ref<Node> createFlash(Rect area, float inSeconds, float staySeconds, float outSeconds,
                      float delaySeconds)
{
    const auto flash = make<ColorLayer>(kWhite, 0, Size{area.width, area.height});
    flash->setPosition(area.x, area.y);
    flash->run(sequence(wait(delaySeconds), fadeIn(inSeconds), wait(staySeconds),
                        fadeOut(outSeconds), removeSelf()));
    return flash;
}
