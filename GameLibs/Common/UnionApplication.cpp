#include "GameLibs/Common/UnionApplication.h"

#include <utility>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/UserData/UserData.h"

namespace {

constexpr engine::Vec kUnionFullPlace{0, 30};  // from the middle of the popup's frame
constexpr float kAppliedMark = 30;             // of the progress bar
constexpr float kListMark = 60;

}  // namespace

void connectApplyFriend(const engine::Object* screen, std::uint32_t ownId,
                        std::function<void()> done)
{
    UserUnion& unions = UserData::getInstance().unions;
    unions.applyFriend(ownId);
    connecting(screen)
        .until([&unions] { return unions.checkApplyRequestData(); }, kAppliedMark)
        .until([&unions] { return unions.checkGetApplyUser(); }, kListMark)
        .then([&unions, ownId, done = std::move(done)] {
            unions.deleteOtherData(ownId);
            done();
        });
}

void viewUnionFullPopUp(const std::vector<PopUpButton>& buttons, engine::Call<> closed)
{
    playSound(sound::kPress);
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createMessage(popupText("UnionFull"), buttons, whiteText(11), kUnionFullPlace);
    popup.onPress({&popup, [closed = std::move(closed)](PopUpButton pressed) {
                       if (pressed != PopUpButton::Extension) return closed();
                       playSound(sound::kPress);
                       GameData::getInstance().requestScene(place::kExtension);
                   }});
}
