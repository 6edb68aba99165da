#include "Classes/Adventure/TypeBonus.h"

#include <string>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/BlinkingLight.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr int kButtonZ = 255;

constexpr Vec kPanelPart{0.5f, 0.65f};  // of the window's size
constexpr float kReturnButtonDrop = 60;

// On the panel. A section's heights are parts of the panel's height.
struct Section
{
    const char* heading;
    float headingHeight;
    float noneHeight;
};
constexpr Section kTribes{"TypeBonusType", 0.925f, 0.75f};
constexpr Section kMonsters{"TypeBonusMonster", 0.55f, 0.3f};
constexpr float kHeadingX = 12;
constexpr float kLineBelowHeading = 22;
constexpr Vec kFirstTribePart{0.15f, 0.7f};
constexpr float kTribeScale = 0.8f;
constexpr float kIconsBelowHeading = 32;
constexpr int kIconsInRow = 5;
constexpr float kIconGap = 2;

enum Mode { kAttack = 1, kDefence, kBoth };

std::string raisedPowers(int mode)
{
    if (mode == kAttack) return generalText("Atk");
    if (mode == kDefence) return generalText("Def");
    return generalText("Atk") + generalText("KanaTo") + generalText("Def");
}

// "攻撃と防御が 2 倍！"
std::string bonusText(int mode, int rate)
{
    return raisedPowers(mode) + generalText("KanaGa") + " " + std::to_string(rate) + " " +
           generalText("BecomDouble");
}

// Returns false when the section has no bonus, and so no icons.
bool addSection(Node& panel, const Section& section, int mode, int rate, bool hasMembers)
{
    const float top = panel.size().height * section.headingHeight;
    addLabel(panel, generalText(section.heading), scarletText(11), {kHeadingX, top}, pivot::kLeft);
    if (mode < kAttack || mode > kBoth || rate == 0 || !hasMembers) {
        addLabel(panel, generalText("None"), whiteText(20),
                 placeOn(panel, {0.5f, section.noneHeight}));
        return false;
    }
    addLabel(panel, bonusText(mode, rate), yellowText(18),
             {middleOf(panel).x, top - kLineBelowHeading});
    return true;
}

void addTribes(Node& panel, const std::set<int>& tribes)
{
    Vec place = placeOn(panel, kFirstTribePart);
    for (const int tribe : tribes) {
        Sprite* const icon =
            addPicture(panel, "pictureType" + std::to_string(tribe) + ".png", place);
        icon->setScale(kTribeScale);
        place.x += kTribeScale * icon->size().width;
    }
}

void addMonsters(Node& panel, const std::set<unsigned>& ids)
{
    const float top = panel.size().height * kMonsters.headingHeight - kIconsBelowHeading;
    int index = 0;
    for (const unsigned id : ids) {
        const Ref<Sprite> icon = createIcon(MasterData::getInstance().monsters.find(id));
        const float step = icon->size().width + kIconGap;
        const auto column = static_cast<float>(index % kIconsInRow - kIconsInRow / 2);
        const auto row = static_cast<float>(index++ / kIconsInRow);
        addAt(panel, icon, {middleOf(panel).x + column * step, top - (row + 0.5f) * step});
    }
}

void pushTypeBonusButton(const TypePowerUp& bonus)
{
    const auto panel = createPicture("statusUnionMonsterStatusBg.png");
    if (addSection(*panel, kTribes, bonus.typeMode, bonus.typeRate, !bonus.types.empty()))
        addTribes(*panel, bonus.types);
    if (addSection(*panel, kMonsters, bonus.idMode, bonus.idRate, !bonus.ids.empty()))
        addMonsters(*panel, bonus.ids);

    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.popupSafeCreate();
    popup.frame().setOpacity(0);
    popup.addChildEx(panel, placeOn(popup, kPanelPart) - popup.frame().position());
    popup.createButtonPos({0, -kReturnButtonDrop}, {PopUpButton::Return});
    popup.onPress({&popup, [](PopUpButton) { playSound(sound::kConfirm); }});
}

}  // namespace

void addTypeBonusButton(Node& screen, const TypePowerUp& bonus)
{
    MenuItem* const button = addButton(*screen.add(make<Menu>(), kButtonZ), {"buttonTypeBonus.png"},
                                       {}, {&screen, [bonus] { pushTypeBonusButton(bonus); }});
    button->setPosition(middleOf(*button) + Vec{0, stageBottom()});
    addBlinkingLight(*button, "buttonTypeBonus2.png");
}
