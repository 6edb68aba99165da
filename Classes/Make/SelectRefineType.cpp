#include "Classes/Make/SelectRefineType.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr struct
{
    const char* caption;
    int kind;
    float y;  // from the window's middle
    float tallY;
} kButtons[] = {{"Weapon", _ItemData::Weapon, -30, 25}, {"Guard", _ItemData::Guard, -110, -45}};

constexpr TextStyle kCampaignText{25, {108, 204, 255}};
constexpr Vec kCampaignPlace{0, 30};
constexpr int kCampaignZ = 86;  // above the speaker, below the curtain

}  // namespace

void SelectRefineType::init()
{
    greet(generalText("Refinery"));
    addWayBack(place::kMakeMain);
    createMenu();
    if (!_user.tutorial.hasSeen(TutorialData::Refinery)) startTutorial();
    if (_game.settings.refine.campaign) {
        untilLeft(addLabel(*_stage, generalText("RefineUping"), kCampaignText, kCampaignPlace,
                           pivot::kMiddle, kCampaignZ));
    }
}

void SelectRefineType::createMenu()
{
    Menu* const menu = add(make<Menu>());
    for (const auto& button : kButtons) {
        addButton(*menu, {picture::kRow, generalText(button.caption)},
                  middleOf(*this) + Vec{0, isTallScreen() ? button.tallY : button.y},
                  {this, [this, kind = button.kind] {
                       _choice.kind = kind;
                       chooseScreen(place::kSelectRefineItem);
                   }});
    }
}

void SelectRefineType::startTutorial()
{
    startLesson({.topic = Topic::Refinery,
                 .report = [this] { connectTutorialSub(TutorialData::Refinery); }});
    _stage->sceneChangeStartClose();
}
