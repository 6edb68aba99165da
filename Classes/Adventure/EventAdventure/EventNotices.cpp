#include "Classes/Adventure/EventAdventure/EventNotices.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/PopUps/CommonPopUp.h"

using namespace engine;

namespace {

constexpr Vec kTextPlace{0, 30};  // from the frame's middle

}  // namespace

void viewEventNotice(const char* textKey, Call<> back, const char* backSound)
{
    playSound(sound::kPress);
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createMessage(popupText(textKey), {PopUpButton::Return}, whiteText(14), kTextPlace);
    popup.onPress({&popup, [back = std::move(back), backSound](PopUpButton) {
                       playSound(backSound);
                       back();
                   }});
}
