#include "Classes/Land/LandMenu.h"

#include "GameLibs/Common/Lesson.h"
#include "GameLibs/Common/PictureBookRefresh.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/BoostIcon.h"
#include "GameLibs/Stage/WalkIn.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/Widgets/IconButton.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// In reading order. A key names the caption and, behind "icon", the picture.
constexpr struct
{
    const char* key;
    float captionScale;
    Place goal;
} kButtons[] = {
    {"Monster", 1, place::kMonsterMenu},      {"Make", 1, place::kMakeMain},
    {"PictureBook", 1, place::kBookMainList}, {"DressUp", 0.8f, place::kDressUp},
    {"HaveItem", 0.8f, place::kHaveItemType}, {"Extension", 1, place::kExtension},
};

constexpr int kFirstMemberSlot = 200;

constexpr int kLessonStones = 5;

void addCampaignBadges(MenuItem& button)
{
    const Ref<Node> badges = BoostIcon::create(BoostIcon::Land);
    const auto [width, height] = badges->size();
    addAt(button, badges, {width / 2, button.size().height - height / 2});
}

}  // namespace

void LandMenu::init()
{
    _stage->resetBg(kLandBackground);
    _stage->addHeadline(generalText("Land"));
    _user.adventure.adventureData.partyChange = false;
    createMenu();
    ardysSummon();
    if (_user.tutorial.tutorialNum == TutorialData::Land) {
        startLesson();
    } else {
        _stage->addCharacterFaceUp({attendant::kSteward, serifText("WelcomebackArdy")});
    }
}

void LandMenu::createMenu()
{
    Menu* const menu = add(make<Menu>());
    for (std::size_t i = 0; i < std::size(kButtons); ++i) {
        const std::string key = kButtons[i].key;
        const Place goal = kButtons[i].goal;
        MenuItem* const button = addIconButton(
            *menu, {generalText(key), "icon" + key + ".png", kButtons[i].captionScale},
            iconButtonPlace(i), {this, [this, goal] { selectCommonFunc(goal); }});
        button->setEnabled(_user.tutorial.isDone() || goal == place::kMakeMain ||
                           (goal == place::kDressUp && _user.avatars.records().size() > 1));
        if (goal == place::kMakeMain) addCampaignBadges(*button);
    }
}

// The hero, the steward and the party walk in, unless they are on the stage already.
void LandMenu::ardysSummon()
{
    if (walkIn(*_stage, {.attendant = attendant::kSteward, .z = 2}))
        walkInParty(*_stage, kFirstMemberSlot);
}

void LandMenu::selectCommonFunc(Place goal)
{
    playSound(sound::kPress);
    if (goal == place::kBookMainList) return selectPictureBook();
    if (goal.scene != area::kLand) {
        _game.requestScene(goal);
        return;
    }
    // The greeting stays over the owned items and the extensions.
    if (goal == place::kMonsterMenu || goal == place::kDressUp) _stage->removeCharacterFaceUp();
    openScreen(goal);
}

void LandMenu::selectPictureBook()
{
    pictureBookConnect(this, [this] { _game.requestScene(place::kBookMainList); });
}

void LandMenu::startLesson()
{
    add(make<Lesson>(Lesson::Plan{
        .topic = Topic::Land,
        .cards = {{LessonCard::Stones, kLessonStones}},
        .report =
            [this] {
                _game.footerEmphasis.insert(FooterButton::Land);
                connectTutorialMain(TutorialData::Workshop);
            },
        .isReported = [this] { return checkConnectTutorialMain(); },
        .finish =
            [this] {
                addStoneNum(_user.me, kLessonStones);
                _game.requestScene(place::kMakeMain);
            },
    }));
}
