// Plain scenes where the game can't go on, until the start-up area has its own.

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/View/ServerNotices.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "engine/Sprite.h"

using namespace engine;

namespace {

constexpr Color kNight{64, 64, 64};

Ref<Node> createScene(const std::string& message)
{
    const auto scene = make<Layer>();
    const Vec middle{scene->size().width / 2, scene->size().height / 2};
    if (Sprite* const sky = scene->add(Sprite::create("t_Bg.png"))) {
        sky->setPosition(middle);
        sky->setColor(kNight);
    }
    scene->add(ExLabel::createWithStyle(message, whiteText(12)))->setPosition(middle);
    return scene;
}

}  // namespace

Ref<Node> createMainteScene(const std::string& message)
{
    return createScene(message);
}

Ref<Node> createPrisonScene()
{
    return createScene(popupText("ManyTerminal"));
}
