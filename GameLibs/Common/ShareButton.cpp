#include "GameLibs/Common/ShareButton.h"

#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr int kShareButtonZ = 255;
constexpr float kLightStaySeconds = 0.3f;
constexpr float kLightFadeSeconds = 0.2f;

void pushRareFeedButton(Place back, unsigned sharedId)
{
    playSound(sound::kPress);
    UserData::getInstance().rareFeed = {back.scene, back.subScreen, static_cast<int>(sharedId)};
    GameData& game = GameData::getInstance();
    game.footerButtonsEnabled = true;
    game.requestScene(place::kRareFeedIndex, GameData::Mask::Screen);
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

    Sprite* const light = addPicture(*button, "buttonRareFeed2.png", middleOf(*button));
    light->setOpacity(0);
    light->run(repeatForever(sequence(wait(kLightStaySeconds), fadeIn(kLightFadeSeconds),
                                      wait(kLightStaySeconds), fadeOut(kLightFadeSeconds))));
    return menu;
}
