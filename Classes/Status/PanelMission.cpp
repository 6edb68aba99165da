#include "Classes/Status/PanelMission.h"

#include <algorithm>

#include "GameLibs/Common/PanelBoard.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Log.h"

using namespace engine;

namespace {

// By panel. The ninth panel has no mission to tell.
constexpr struct Mission
{
    const char* key;
    PopUpButton button = PopUpButton::None;
    Place goal = {};
} kMissions[] = {
    {"AdventureMission", PopUpButton::GotoAdventure, place::kContinentSelect},
    {"SlotMission", PopUpButton::GotoMyRoom, place::kHome},
    {"UnionMission", PopUpButton::GotoUnion, place::kUnionMenu},
    {"SummonMission", PopUpButton::GotoSummon, place::kSummonMonsterLoading},
    {"ComposeMission", PopUpButton::GotoLand, place::kMonsterMenu},
    {"SkillMission", PopUpButton::GotoLand, place::kMonsterMenu},
    {"LoginMission"},
    {"MakeMission", PopUpButton::GotoMake, place::kMakeMain},
};
constexpr std::size_t kMissionsForGreeting = 3;

// From the screen's middle
constexpr Vec kFramePlace{0, 30};
constexpr Vec kBoardPlace{0, 10};
// Within the frame, from its upper and lower edge
constexpr float kTitleBelowTop = 26;
constexpr float kInvitationBelowTop = 50;
constexpr float kHintAboveBottom = 19;
// Within the clear bonus's box
constexpr Vec kBonusIconPart{0.13f, 0.5f};
constexpr Vec kBonusTextPart{0.6f, 0.5f};
constexpr float kBonusIconScale = 0.8f;
// From the popup's middle
constexpr Vec kMissionTextPlace{0, 30};
constexpr Vec kDaysLeftPlace{0, -35};

}  // namespace

void PanelMission::init()
{
    receiveTouches(priority::kScreen, true);
    _page = add(make<Node>());
    drawPanel();

    if (!DatFileUtil::isPanelBoardKnown()) {
        DatFileUtil::writePanelBoardKnown();
        if (_user.tutorial.tutorialFlgMission.count() >= kMissionsForGreeting &&
            !_game.panelMissionAchieved)
            showPanelGreeting();
    } else if (isLoginMissionDue() && !_game.panelMissionAchieved) {
        achievePanelMission(mission::kLogin);
    }
    // The adventure sends the player here with a completed mission whose panel has yet to open.
    if (_game.panelMissionAchieved) createPanelAction(*this, {this, [this] { drawPanel(); }});
}

bool PanelMission::isLoginMissionDue() const
{
    return !_user.tutorial.tutorialFlgMission[mission::kLogin] &&
           _user.me.loginCount >= mission::kLoginDays;
}

void PanelMission::drawPanel()
{
    _page->removeAll();
    Sprite& frame = *addPicture(*_page, "rewardFrame.png", middleOf(*this) + kFramePlace);
    const auto [width, height] = frame.size();
    addPicture(frame, "panelMissionText.png", {width / 2, height - kTitleBelowTop});
    addLabel(frame, generalText("PanelOpneGet"), yellowText(14),
             {width / 2, height - kInvitationBelowTop});
    addLabel(frame, generalText("PanelMissionnState"), whiteText(9), {width / 2, kHintAboveBottom});
    _board = addAt(*_page, createPanelBoard(), middleOf(*this) + kBoardPlace);

    const auto& missions = _user.tutorial.tutorialFlgMission;
    const bool opensLastPanel = isLoginMissionDue() && missions.count() == missions.size() - 1;
    if (!opensLastPanel) addClearBonus(frame.position().y - height / 2);
}

void PanelMission::addClearBonus(float top)
{
    Sprite& box =
        *addPicture(*_page, "monsterDetailBoxCommand.png", {size().width / 2, top}, pivot::kTop);
    box.setPosition(box.position().x,
                    std::max(top, kFooterHeight + box.size().height));  // clear of the footer
    addAt(box, createClearBonusIcon(), LayoutUtility::placeOn(box, kBonusIconPart))
        ->setScale(kBonusIconScale);
    addLabel(box, popupText("PanelClearBonus"), whiteText(11),
             LayoutUtility::placeOn(box, kBonusTextPart));
}

bool PanelMission::touchBegan(const Touch& touch)
{
    for (std::size_t index = 0; index < std::size(kMissions); ++index) {
        const Node* const cover = _board->child(static_cast<int>(index));
        if (!cover || !cover->holds(touch.position) || _user.tutorial.tutorialFlgMission[index])
            continue;
        log("iは%zu", index);
        popCreate(index);
        break;
    }
    return true;
}

void PanelMission::popCreate(std::size_t index)
{
    const Mission& mission = kMissions[index];
    std::vector<PopUpButton> buttons{mission.button, PopUpButton::Close};
    std::erase(buttons, PopUpButton::None);

    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createMessage(popupText(mission.key), buttons, whiteText(11), kMissionTextPlace);
    if (index == mission::kLogin) {
        const int daysLeft = std::max(mission::kLoginDays - _user.me.loginCount, 0);
        popup.addChildEx(
            ExLabel::create(generalText("MissionRestColonDay") + std::to_string(daysLeft),
                            yellowText(14)),
            kDaysLeftPlace);
    }
    popup.onPress({this, [this, goal = mission.goal](PopUpButton pressed) {
                       if (pressed == PopUpButton::Close) return playSound(sound::kCancel);
                       playSound(sound::kPress);
                       // Also for the union hub, whose tables the root layer may have to load.
                       _game.requestScene(goal);
                   }});
}
