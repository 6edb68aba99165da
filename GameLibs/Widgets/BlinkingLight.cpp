#include "GameLibs/Widgets/BlinkingLight.h"

#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

void addBlinkingLight(Node& button, const char* picture)
{
    constexpr float kStaySeconds = 0.3f;
    constexpr float kFadeSeconds = 0.2f;
    Sprite* const light = addPicture(button, picture, middleOf(button));
    light->setOpacity(0);
    light->run(repeatForever(sequence(wait(kStaySeconds), fadeIn(kFadeSeconds), wait(kStaySeconds),
                                      fadeOut(kFadeSeconds))));
}
