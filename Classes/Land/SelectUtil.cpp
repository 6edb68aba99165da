#include "Classes/Land/SelectUtil.h"

#include "Classes/Land/MonsterOrder.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/MonsterMarks.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Pictures/SkillLabels.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Rules/Power.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace SelectUtil {

namespace {

enum IconLayers { kMaskZ = 1, kNumberZ, kSelectedZ, kLockZ, kQuestZ, kRarityZ, kPickZ };

// On an icon, as parts of its size.
constexpr Vec kLockPart{1 / 1.5f, 1 / 1.7f};
constexpr Vec kRarityPart{0.1f, 0.82f};

// On the popup, as parts of its size.
constexpr Vec kNamePart{0.5f, 0.85f};
constexpr float kNameScale = 0.7f;
constexpr float kNameWidth = 0.9f;
constexpr Vec kIconPart{0.2f, 0.6f};
constexpr Vec kStatsPart{0.6f, 0.6f};
constexpr Vec kStatsOffset{0, 5};
constexpr Vec kSkillPart{0.55f, 0.4f};
constexpr float kSkillWidth = 0.39f;
constexpr float kDetailButtonDrop = 55;  // points below the middle
// The popup opens under the finger: a second tap in a hurry must not lead to the details.
constexpr float kDetailButtonDelay = 0.5f;  // seconds

// How a mark blinks, in seconds.
struct Blink
{
    float stay;
    float fade;
};
constexpr Blink kMarkBlink{1, 0.5f};
constexpr Blink kRarityBlink{1.2f, 0.6f};

void blinkSlowly(Node& mark, Blink blink)
{
    constexpr float kHiddenSeconds = 0.8f;
    mark.run(fadeForever(blink.stay, blink.fade, kHiddenSeconds));
}

std::string sortNumber(const UserData& user, unsigned uniqueId, int sortKind)
{
    using CPPMyStd::createNumberWithComma;
    switch (sortKind) {
        case kSortAttack:
            return createNumberWithComma(getAtk(user, uniqueId));
        case kSortDefence:
            return createNumberWithComma(getDef(user, uniqueId));
        case kSortTotal:
            return createNumberWithComma(getAtk(user, uniqueId) + getDef(user, uniqueId));
        case kSortPlus:
            return "+" + std::to_string(user.monsters.find(uniqueId).plus);
    }
    return createLevelStr(user.monsters.find(uniqueId).level);
}

void createIconNum(Node& icon, unsigned uniqueId, int sortKind)
{
    ExLabel* const number =
        addLabel(icon, sortNumber(UserData::getInstance(), uniqueId, sortKind), yellowText(13),
                 placeOn(icon, pivot::kBottom), pivot::kBottom, kNumberZ);
    LayoutUtility::fitWidth(*number, icon.size().width);
}

// The label's plate covers the sort number; while it blinks, both are seen in turn.
void addSelectedLabel(Node& icon, bool isSteady)
{
    Sprite* const plate = addPicture(icon, "selectedPlate.png", placeOn(icon, pivot::kBottom),
                                     pivot::kBottom, kSelectedZ);
    plate->setTintsChildren(true);
    addLabel(*plate, generalText("Selected"), whiteText(11), middleOf(*plate));
    if (!isSteady) blinkSlowly(*plate, kMarkBlink);
}

void addListMarks(Node& icon, const Marks& marks)
{
    if (marks.mask) addPicture(icon, marks.mask, middleOf(icon), pivot::kMiddle, kMaskZ);
    if (marks.selected) addSelectedLabel(icon, marks.steady);
    if (marks.pickNumber > 0) {
        addBadge(icon, marks.pickNumber, yellowText(11), placeOn(icon, pivot::kTopRight),
                 pivot::kTopRight)
            ->setZ(kPickZ);
    }
}

void addDetailButton(Node& page, Call<> detail)
{
    Menu* const menu = page.add(make<Menu>(priority::kPopup - 1));
    addButton(*menu, {"monsterDetailButton.png", generalText("MonsterDetail"), whiteText(12)},
              middleOf(page) - Vec{0, kDetailButtonDrop},
              {menu, [detail] {
                   CommonPopUp& popup = CommonPopUp::getInstance();
                   if (popup.state() != CommonPopUp::Open) return;
                   popup.setFlag(CommonPopUp::Handled);
                   detail();
               }});
    menu->setEnabled(false);
    menu->run(sequence(wait(kDetailButtonDelay), call(menu, [menu] { menu->setEnabled(true); })));
}

}  // namespace

Ref<Sprite> iconPut(unsigned uniqueId, int sortKind, const Marks& marks)
{
    const UserData& user = UserData::getInstance();
    const _UserMonsterData& monster = user.monsters.find(uniqueId);
    const _CharacterData& kind = user.master.monsters.find(monster.monsterId);
    const Ref<Sprite> icon = createIcon(kind, monster.styleId);
    addListMarks(*icon, marks);
    if (monster.favorite)
        addPicture(*icon, "lockSmall.png", placeOn(*icon, kLockPart), pivot::kBottomLeft, kLockZ);
    blinkSlowly(*addLabel(*icon, generalText("Rarity" + std::to_string(kind.rarity)), whiteText(11),
                          placeOn(*icon, kRarityPart), pivot::kLeft, kRarityZ),
                kRarityBlink);
    if (user.monstersQuest.getUserMonstersQuestData(kind.group).allCleared) {
        Sprite* const crown = addPicture(*icon, "monstersQuestCompSine.png", middleOf(*icon),
                                         pivot::kMiddle, kQuestZ);
        if (monster.favorite && !marks.steadyCrown)
            blinkSlowly(*crown, kMarkBlink);  // to uncover the padlock
    }
    createIconNum(*icon, uniqueId, sortKind);
    return icon;
}

Ref<Sprite> createEmptyIcon(bool isBeyondBox)
{
    const Ref<Sprite> icon = createPicture(picture::kEmptyIcon);
    if (isBeyondBox) addPicture(*icon, "characterIconMaskRed.png", middleOf(*icon));
    return icon;
}

void viewMonsterDetailPopup(unsigned uniqueId, Call<> detail)
{
    const UserData& user = UserData::getInstance();
    const _UserMonsterData& monster = user.monsters.find(uniqueId);
    const _CharacterData& kind = user.master.monsters.find(monster.monsterId);
    Node& page = openPopupPage();
    const float width = page.size().width;

    ExLabel* const name = addAt(page, createNameLabel(kind), placeOn(page, kNamePart));
    name->setScale(kNameScale);
    LayoutUtility::fitWidth(*name, kNameWidth * width);
    createLevelIcon(*addAt(page, createIcon(kind, monster.styleId), placeOn(page, kIconPart)),
                    monster.level, kind.maxLevel);
    createDetail(page, placeOn(page, kStatsPart) + kStatsOffset, kind.rarity,
                 getAtk(user, uniqueId), getDef(user, uniqueId), 0, monster.plus);

    const Vec skillPlace = placeOn(page, kSkillPart);
    addLabel(page, generalText("Special") + "：", whiteText(11), skillPlace, pivot::kRight);
    ExLabel* const skill =
        addAt(page, createSkillNameLabel(user.master.skills.find(monster.skillId)), skillPlace);
    skill->setAnchor(pivot::kLeft);
    LayoutUtility::fitWidth(*skill, kSkillWidth * width);

    addDetailButton(page, std::move(detail));
}

}  // namespace SelectUtil
