#include "Classes/Land/Compose.h"

#include <cmath>

#include "Classes/Land/LandParts.h"
#include "GameLibs/Common/Lesson.h"
#include "GameLibs/Common/MonstersQuestPopup.h"
#include "GameLibs/Common/PanelBoard.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/MonsterMarks.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Pictures/Stars.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Stage/FusionScenes.h"
#include "GameLibs/Stage/PartyScenes.h"
#include "GameLibs/Stage/WalkIn.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ReturnButton.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr Cast kSteward{.id = attendant::kSteward,
                        .slot = FusionShow::kStewardSlot,
                        .at = {70, 7},
                        .z = 4,
                        .facesLeft = true};

// On the base panel
constexpr int kBasePanelZ = 4;  // on the stage
constexpr Vec kBaseIconPlace{69, 43};
constexpr Vec kNamePlace{190, 79};
constexpr float kNameWidth = 180;  // beside the title
constexpr Vec kRarityPlace{150, 60};
constexpr Vec kPlusPlace{150, 43};
constexpr Vec kStatusPlace{190, 25};

// On the material frame
constexpr float kFrameTop = 36;  // points above the window's middle
constexpr float kTallFrameTop = 40;
constexpr int kSlots = 10;
constexpr int kSlotColumns = 5;
constexpr Vec kSlotOrigin{9, 10};
constexpr Vec kFirstSlot{0.5f, 1.625f};  // from kSlotOrigin, in sizes of an icon
constexpr Vec kCostPlace{144, 11};

constexpr float kButtonLift = 5;
constexpr float kTallButtonLift = 25;
constexpr int kLessonZ = 10;  // over the return button

Action blinkSlowly()
{
    return fadeForever(0.5f, 0.5f, 0.5f);
}

Vec slotPlace(int slot, Size icon)
{
    const auto column = static_cast<float>(slot % kSlotColumns);
    const auto row = static_cast<float>(slot / kSlotColumns);
    return kSlotOrigin + Vec{std::trunc(icon.width * (kFirstSlot.x + column)),
                             std::trunc(icon.height * (kFirstSlot.y - row))};
}

std::string statusOf(const FusionOutlook& outlook)
{
    if (!outlook.hasNextForm) return generalText("EvolutionMax");
    if (outlook.plusAfter >= outlook.plusMax) return generalText("EvolutionPossible");
    return generalText("EvolutionNum1") + std::to_string(outlook.plusMax - outlook.plusAfter) +
           generalText("EvolutionNum2");
}

}  // namespace

void Compose::init()
{
    UserLand& land = _user.land;
    const int rarity = _master.monsters.find(base().monsterId).rarity;
    if (base().monsterId == 0 || rarity == define("MONSTER_RARITY_TYPE_ULTRA_RARE")) {
        land.fusionBase = 0;
        land.materials.clear();
    }
    untilLeft(addMagicSquare(*_stage, shownMonster(base())));
    _stage->addCharacter(kSteward);
    showChoice();
    receiveTouches(priority::kScreen, true);

    if (_user.tutorial.hasSeen(TutorialData::Fusion)) {
        viewExplanationPopUp();
    } else {
        startLesson();
    }
}

void Compose::leave()
{
    if (_basePanel) showBasePanel(false);
}

// --- Base and materials

void Compose::showChoice()
{
    _stage->addHeadline(generalText("Compose"));
    _outlook = foreseeFusion(_user);
    setBaseSlot();
    setComposeSlot();
    setComposeButton();
    _returnButton = addReturnButton({this, [this] { pushReturnButton(); }});
}

void Compose::setBaseSlot()
{
    if (_basePanel) _basePanel->removeFromParent();
    _basePanel =
        untilLeft(addPicture(*_stage, "composeFrame1.png", {}, pivot::kMiddle, kBasePanelZ));
    showBasePanel(true);
    Node& panel = *_basePanel.get();
    addPanelTitle(panel, generalText("BaseMonster"));
    if (base().monsterId == 0) {
        addPicture(panel, picture::kEmptyIcon, kBaseIconPlace);
        return;
    }
    const _CharacterData& kind = _master.monsters.find(base().monsterId);
    createPlusIcon(*addAt(panel, createIcon(kind, base().styleId), kBaseIconPlace), base().plus,
                   true);
    LayoutUtility::fitWidth(*addLabel(panel, kind.name, yellowText(11), kNamePlace), kNameWidth);
    addStat(panel, kRarityPlace, generalText("Rarity") + "：",
            CPPMyStd::strReplace(createRarityStar(kind.rarity), "\n", ""));
    addOutlook(panel);
}

// Hero and steward are hidden meanwhile: half their heads would show at the sides of the panel.
void Compose::showBasePanel(bool shown)
{
    _basePanel->setVisible(shown);
    for (const Cast& attendant : {FusionShow::kHero, kSteward}) {
        if (Character* const character = _stage->getCharaData(attendant.slot))
            character->setVisible(!shown);
    }
}

void Compose::addOutlook(Node& panel) const
{
    ExLabel* const plus =
        addStat(panel, kPlusPlace, generalText("ComposeNum") + "：", _outlook.plusAfter);
    if (_outlook.plusAfter > _outlook.plusMax) {
        plus->setColor(scarletText(11).color);
        plus->run(blinkSlowly());
    }
    addLabel(panel, " / " + std::to_string(_outlook.plusMax), yellowText(11),
             plus->position() + Vec{plus->size().width, 0}, pivot::kLeft);
    addLabel(panel, statusOf(_outlook), whiteText(11), kStatusPlace);
}

void Compose::setComposeSlot()
{
    remove(_materialFrame);
    const float top = size().height / 2 + (isTallScreen() ? kTallFrameTop : kFrameTop);
    _materialFrame = addPicture(*this, "composeFrame3.png", {size().width / 2, top}, pivot::kTop);
    addPanelTitle(*_materialFrame, generalText("ComposeMonster"));

    Menu* const menu = _materialFrame->add(make<Menu>());
    const std::vector<unsigned>& materials = _user.land.materials;
    for (int slot = 0; slot < kSlots; ++slot) {
        Ref<Sprite> icon = createPicture(picture::kEmptyIcon);
        if (slot < std::ssize(materials)) {
            const _UserMonsterData& monster =
                _user.monsters.find(materials[static_cast<std::size_t>(slot)]);
            icon = createIcon(_master.monsters.find(monster.monsterId), monster.styleId);
            createPlusIcon(*icon, monster.plus, true);
        }
        addAt(*menu,
              make<MenuItem>(MenuItem::Look{icon}, Call<>{this, [this] { pushComposeSlot(); }}),
              slotPlace(slot, icon->size()));
    }
    addCost(*_materialFrame, generalText("ComposeCost"), kCostPlace,
            base().monsterId != 0 ? std::optional(_outlook.cost) : std::nullopt);
}

void Compose::setComposeButton()
{
    remove(_buttonMenu);
    _buttonMenu = add(make<Menu>());
    addMainButton(*_buttonMenu, generalText(_outlook.evolves ? "EvolutionCompose" : "Compose"),
                  {this, [this] { pushCompose(); }}, isTallScreen() ? kTallButtonLift : kButtonLift)
        ->setEnabled(_outlook.isAllowed && _user.me.gold >= _outlook.cost && !isPresenting());
}

// --- The first visit

void Compose::startLesson()
{
    showBasePanel(false);
    if (_game.previous.scene != area::kAdventure) _stage->sceneChangeStartClose();
    const auto dialogEnd = [this] {
        showBasePanel(true);
        viewExplanationPopUp();
    };
    addLesson(
        {.topic = Topic::Fusion, .report = [this] { connectTutorialSub(TutorialData::Fusion); }},
        kLessonZ, dialogEnd);
}

void Compose::viewExplanationPopUp()
{
    if (cameFrom() == place::kSelectBase || cameFrom() == place::kSelectCompose) return;
    playSound(sound::kConfirm);
    showNotice(popupText("ComposeExplanation"), {}, PopUpButton::Close, sound::kPress);
}

// --- Touches

// The whole stage is the base panel's button.
bool Compose::touchBegan(const Touch& touch)
{
    if (!Rect{0, stageBottom(), size().width, kStageHeight}.contains(touch.position)) return false;
    if (!std::exchange(_isAreaTouchConsumed, true)) pushBaseCell();
    return true;
}

void Compose::pushBaseCell()
{
    openList(place::kSelectBase);
}

void Compose::pushComposeSlot()
{
    if (base().monsterId != 0) openList(place::kSelectCompose);
}

void Compose::openList(Place list)
{
    if (isPresenting()) return;
    chooseScreen(list);
}

void Compose::pushReturnButton()
{
    _user.land.fusionBase = 0;
    _user.land.materials.clear();
    returnScene(place::kMonsterMenu);
}

// --- The fusion

void Compose::pushCompose()
{
    playSound(sound::kConfirm);
    _user.monsters.composeUserMonster(_user.land.fusionBase, _user.land.materials);
    achievePanelMission(mission::kFusion);
    showBasePanel(false);
    connecting(this)
        .until([this] { return _user.monsters.checkComposeUserMonster(); })
        .then([this] {
            if (_user.monsters.wasDoneBefore()) {
                _user.land.materials.clear();
                return openScreen(place::kSelectBase);
            }
            addGold(_user.me, -_outlook.cost);
            startPresentation(place::kCompose);
            remove(_returnButton);
            setComposeButton();
        });
}

FusionShow::Plan Compose::composeAnimation()
{
    FusionShow::Plan plan{.newForm = _outlook.evolves ? base().monsterId + 1 : 0};
    for (const unsigned uniqueId : _user.land.materials) {
        plan.monsters.push_back(shownMonster(_user.monsters.find(uniqueId)));
    }
    return plan;
}

void Compose::bookResult()
{
    UserLand& land = _user.land;
    _user.monsters.addPlus(land.fusionBase, _outlook.plusAfter - base().plus);
    if (_outlook.evolves) _user.monsters.changeMonsterID(land.fusionBase, base().monsterId + 1);
    _user.monsters.eraseSlot(std::exchange(land.materials, {}));
    setMonsterNumFrame(*_stage, true);
    _outlook = foreseeFusion(_user);
    setComposeSlot();
}

void Compose::animationDelete()
{
    showChoice();
    if (base().plus >= _outlook.plusMax) return openScreen(place::kSelectBase);
    MonstersQuestPopup::viewNewReleasePopup(*this);
}
