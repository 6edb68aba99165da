#include "GameLibs/Core/DefineString.h"
#include "GameLibs/View/CommonPopUp.h"
#include "GameLibs/View/PopUpDriver.h"
#include "Gallery.h"
#include "engine/Sprite.h"

using namespace engine;
using enum PopUpButton;

namespace {

// A screen that shows one popup and closes it at any button.
class Screen : public Layer
{
public:
    explicit Screen(void (*build)(CommonPopUp&)) : _driver(*this, {})
    {
        add(Sprite::create("t_Bg.png"))->setPosition(size().width / 2, size().height / 2);
        build(CommonPopUp::getInstance());
        schedule(&Screen::step);
    }

private:
    void step()
    {
        CommonPopUp& popup = CommonPopUp::getInstance();
        if (popup.pressed() != None) popup.setFlag(CommonPopUp::Handled);
        _driver.update();
    }

    PopUpDriver _driver;
};

template <void (*build)(CommonPopUp&)>
void show(Layer& scene)
{
    scene.add(make<Screen>(build));
}

#define POPUP(name, ...) \
    const Entry k##name("popup" #name, [](Layer& scene) { \
        scene.add(make<Screen>([](CommonPopUp& popup) { __VA_ARGS__; })); \
    })

POPUP(Connecting, popup.createProgressConnecting());
POPUP(ConnectError, popup.createConnectError(500, ""));
POPUP(PackOwned, popup.createConnectError(7, "既に購入済みです"));
POPUP(NoAnswer, popup.createConnectError(998, ""));
POPUP(NewVersion, popup.createNewVersion());
POPUP(LimitEnd, popup.createLimitEnd());
POPUP(GuestReward, popup.createGuestReward(1500));
POPUP(Stones, popup.createSpecialBuy({{1, 120}, {6, 600}, {12, 1100}, {30, 2600}, {60, 4900}, {90, 7000}}));
POPUP(Message, popup.createMessage(popupText("UnionApplyAlready"), {Sale, Cancel}); popup.setSelectEnable(0, false));

}  // namespace
