#include "Classes/Adventure/EventAdventure/EventNotices.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"

using namespace engine;

namespace {

constexpr Vec kTextPlace{0, 30};  // from the frame's middle

}  // namespace

void viewEventNotice(const char* textKey, Call<> back, const char* backSound)
{
    playSound(sound::kPress);
    showNotice(popupText(textKey), std::move(back), PopUpButton::Return, backSound,
               {.style = whiteText(14), .place = kTextPlace});
}
