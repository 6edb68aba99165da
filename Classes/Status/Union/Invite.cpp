#include "Classes/Status/Union/Invite.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr Vec kPanelPart{0.5f, 0.6f};  // as parts of the window
constexpr float kPostMargin = 10;

}  // namespace

void InviteIndex::init()
{
    addHeadline(generalText("InviteIndex"));
    addReturnButton(place::kUnionMenu);
    addButtonColumn(
        serviceButtons(place::kInviteLine, place::kInviteTwitter, place::kInviteFacebook),
        middleOf(*this), kButtonSpacing);
}

void InvitePost::init()
{
    addHeadline(generalText(_headline));
    addPost(_service, _game.settings.inviteSentence,
            *addPicture(*this, "statusIntroduction.png", LayoutUtility::placeOn(*this, kPanelPart)),
            kPostMargin, place::kInviteIndex);
}
