#include "Classes/Make/MakeMain.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/BoostIcon.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr struct
{
    const char* caption;
    float y;  // from the window's middle
    Place goal;
} kButtons[] = {{"Make", 0, place::kSelectMakeSlot},
                {"Refine", -70, place::kSelectRefineType},
                {"Sale", -140, place::kSelectSellType}};
constexpr float kTallScreenLift = 25;
constexpr float kBadgeLift = 30;

constexpr int kLessonStones = 1;

void addCampaignBadge(MenuItem& button)
{
    const Ref<Node> badge = BoostIcon::create(BoostIcon::Workshop);
    addAt(button, badge, {badge->size().width / 2, badge->size().height + kBadgeLift});
}

}  // namespace

void MakeMain::init()
{
    greet(generalText("Make"));
    createMenu();
    if (_user.tutorial.tutorialNum == TutorialData::Workshop) {
        startTutorial();
    } else {
        createReturnButton();
    }
}

void MakeMain::createMenu()
{
    Menu* const menu = add(make<Menu>());
    const Vec origin = middleOf(*this) + Vec{0, isTallScreen() ? kTallScreenLift : 0};
    for (const auto& entry : kButtons) {
        MenuItem* const button =
            addButton(*menu, {picture::kRow, generalText(entry.caption)}, origin + Vec{0, entry.y},
                      {this, [this, goal = entry.goal] { chooseScreen(goal); }});
        if (entry.goal == place::kSelectRefineType) addCampaignBadge(*button);
    }
}

void MakeMain::createReturnButton()
{
    addReturnButtonToArea(place::kLandMenu);
}

void MakeMain::startTutorial()
{
    if (_game.previous.scene == area::kStatus) _stage->sceneChangeStartClose();
    const auto pointAtMarket = [this] {
        for (auto* const marks : {&_game.footerEmphasis, &_game.footerHands}) {
            marks->erase(FooterButton::Land);
            marks->insert(FooterButton::Market);
        }
        createReturnButton();
    };
    startLesson({.topic = Topic::Workshop,
                 .cards = {{LessonCard::Stones, kLessonStones}},
                 .report = [this] { connectTutorialMain(TutorialData::Market); },

                 .finish = [this] { addStoneNum(_user.me, kLessonStones); }},
                pointAtMarket);
}
