#include "Classes/Land/TutorialEnd.h"

#include "Classes/Land/LandParts.h"
#include "GameLibs/Common/PanelBoard.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/Widgets/Bands.h"

using namespace engine;

namespace {

constexpr int kPages = 3;
constexpr int kShadeZ = 2;
constexpr float kAppearSeconds = 2;

constexpr Cast kResidents[] = {
    {144, 200, {-140, 12}, 1, false}, {184, 201, {15, 10}, 1, true},
    {224, 202, {-190, 8}, 1, false},  {284, 203, {65, 6}, 1, true},
    {324, 204, {5, 4}, 1, false},     {344, 205, {-85, 2}, 1, true},
    {421, 206, {120, 0}, 1, false},   {441, 207, {-25, -2}, 1, true},
};

}  // namespace

void TutorialEnd::init()
{
    _game.lockFooter(this);
    preparePanelBoard();
    _card = addCard(*this);
    showPage();
    addMainButton(*add(make<Menu>()), generalText("Next"), {this, [this] { pushButton(); }});
    _stage->removeCharacterFaceUp();
    for (const Cast& resident : kResidents) {
        _stage->addCharacter(resident)->runRandAction();
    }
    addShade(*this, 255, stageBottom(), kShadeZ, kFooterHeight)
        ->run(sequence(fadeOut(kAppearSeconds), removeSelf()));
}

void TutorialEnd::showPage()
{
    _card->removeAll();
    addCentredText(*_card, popupText("Purpose" + std::to_string(_page)), middleOf(*_card));
}

void TutorialEnd::pushButton()
{
    if (_page > kPages) return;
    playSound(sound::kPress);
    if (++_page <= kPages) return showPage();
    // No request and no prize: the server completes this mission when it makes the account.
    _game.panelMission = mission::kTutorial;
    _game.panelMissionAchieved = true;
    createPanelAction(*this, {this, [this] { jumpNextScene(); }});
}

void TutorialEnd::jumpNextScene()
{
    _user.tutorial.tutorialNum = TutorialData::kDone;
    if (isLoginStampDue(_user.me, _user.tutorial)) {
        openScreen(place::kStamp);
    } else {
        _game.requestScene(place::kHome);
    }
}
