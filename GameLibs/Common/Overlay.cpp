#include "GameLibs/Common/Overlay.h"

#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ReturnButton.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr std::uint8_t kDarkness = 200;
constexpr int kReturnButtonZ = 2;
constexpr int kButtonZ = 150;

}  // namespace

Overlay::Overlay(Rect shade)
{
    addAt(*this, make<ColorLayer>(kBlack, kDarkness, Size{shade.width, shade.height}),
          {shade.x, shade.y});
    add(ReturnButton::create({this, [this] { pushReturnButton(); }}), kReturnButtonZ);
    // Of equal priorities the latest is asked first, and children before their parent.
    receiveTouches(priority::kMenu, true);
    GameData::getInstance().lockFooter(this);
}

void Overlay::pushReturnButton()
{
    playSound(sound::kCancel);
    close();
}

void Overlay::close()
{
    removeFromParent();
}

Menu* addOverlayButton(Node& screen, const std::string& picture, const std::string& pressedPicture,
                       Call<> press)
{
    const auto [width, height] = display().windowSize();
    Menu* const menu = screen.add(make<Menu>(), kButtonZ);
    addButton(*menu, {.image = picture, .pressedImage = pressedPicture},
              {width, height - kHeaderHeight}, std::move(press))
        ->setAnchor(pivot::kTopRight);
    return menu;
}
