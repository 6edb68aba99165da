#include "GameLibs/Common/ShareButton.h"

#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/BlinkingLight.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr int kShareButtonZ = 255;

void pushRareFeedButton(Place back, unsigned sharedId)
{
    playSound(sound::kPress);
    UserData::getInstance().rareFeed = {back, sharedId};
    GameData::getInstance().requestScene(place::kRareFeedIndex);
}

}  // namespace

Menu* addShareButton(Node& screen, Place back, std::function<unsigned()> sharedId)
{
    Menu* const menu = screen.add(make<Menu>(), kShareButtonZ);
    menu->setVisible(false);
    MenuItem* const button = addButton(
        *menu, {"buttonRareFeed.png"}, {display().windowSize().width, stageBottom()},
        {&screen,
         [back, sharedId = std::move(sharedId)] { pushRareFeedButton(back, sharedId()); }});
    button->setAnchor(pivot::kBottomRight);

    addBlinkingLight(*button, "buttonRareFeed2.png");
    return menu;
}
