#include "Classes/Status/Union/UnionUserStatus.h"

#include <utility>

#include "Classes/MasterData/MasterData.h"
#include "Classes/Status/StatusScreen.h"
#include "Classes/Status/Union/StatusUtil.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Pictures/SkillLabels.h"
#include "GameLibs/Pictures/Stars.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using namespace StatusUtil;
using LayoutUtility::fitWidth;

namespace {

// The player, from the middle of the popup's frame.
constexpr Vec kLeaderCorner{-110, 45};
constexpr float kFirstRowY = 72;
constexpr float kRowGap = 4;
constexpr float kKeyX = -48;
constexpr float kValueX = 2;
constexpr float kValueWidth = 102;
constexpr Vec kDetailButtonFoot{0, -72};

// The leader, from the lower left corner of its panel.
constexpr Vec kTitlePlace{150, 254};
constexpr Vec kIconPlace{48, 216};
constexpr Vec kNamePlace{82, 228};
constexpr float kNameScale = 0.7f;
constexpr float kNameWidth = 198;
constexpr Vec kTypePlace{82, 204};
constexpr Vec kRarityPlace{280, 204};
constexpr float kColumnX[] = {24, 158};
constexpr float kFigureWidth = 34;  // from a figure's key to its number
constexpr float kLevelY = 178;
constexpr float kPowerY = 161;
constexpr float kSkillY = 142;
constexpr float kSkillInfoTop = 132;
constexpr float kSkillInfoWidth = 252;

// A weapon or guard, from the left edge of its column.
constexpr Vec kItemNameOffset{0, 85};
constexpr float kItemNameWidth = 120;
constexpr Vec kItemIconOffset{24, 46};
constexpr Vec kItemAtkOffset{52, 55};
constexpr Vec kItemDefOffset{52, 37};

}  // namespace

UnionUserStatus::UnionUserStatus(const MasterData& master, const _GuestUserData& player,
                                 Call<> pushMonsterStatus, int touchPriority)
{
    const _UserMonsterData& leader = player.leader;
    addAt(*this, createIcon(master.monsters.find(leader.monsterId), leader.styleId), kLeaderCorner)
        ->setAnchor(pivot::kTopLeft);

    const std::pair<const char*, Ref<ExLabel>> rows[] = {
        {"LandName", ExLabel::create(player.name, whiteText(11))},
        {"Title", ExLabel::create(titleName(master, player.titleId), whiteText(11))},
        {"Lv", ExLabelNumber::create(leader.level, yellowText(11))},
        {"Atk", ExLabelNumber::create(computeMonsterAtk(master, player), yellowText(11))},
        {"Def", ExLabelNumber::create(computeMonsterDef(master, player), yellowText(11))},
        {"Special", createSkillNameLabel(master.skills.find(leader.skillId))},
    };
    float y = kFirstRowY;
    for (const auto& [key, value] : rows) {
        const ExLabel* const caption =
            addLabel(*this, generalText(key), whiteText(11), {kKeyX, y}, pivot::kLeft);
        addLabel(*this, "：", whiteText(11), {kValueX, y}, pivot::kRight);
        addAt(*this, value, {kValueX, y})->setAnchor(pivot::kLeft);
        fitWidth(*value, kValueWidth);
        y -= caption->size().height + kRowGap;
    }
    addMonsterStatusButton(std::move(pushMonsterStatus), touchPriority);
}

void UnionUserStatus::addMonsterStatusButton(Call<> press, int touchPriority)
{
    addButton(*add(make<Menu>(touchPriority)),
              {"monsterDetailButton.png", generalText("MonsterDetail"), whiteText(11)},
              kDetailButtonFoot, std::move(press))
        ->setAnchor(pivot::kBottom);
}

UnionUserMonsterStatus::UnionUserMonsterStatus(const MasterData& master,
                                               const _GuestUserData& player)
    : Sprite(Texture::load("statusUnionMonsterStatusBg.png"))
{
    addLabel(*this, popupText("UnionStatus"), yellowText(14), kTitlePlace);
    addBase(master, player.leader);
    addParam(master, player);
    addEquipment(master, player.atkWeapon, kColumnX[0]);
    addEquipment(master, player.defWeapon, kColumnX[1]);
}

void UnionUserMonsterStatus::addBase(const MasterData& master, const _UserMonsterData& leader)
{
    const _CharacterData& monster = master.monsters.find(leader.monsterId);
    addAt(*this, createIcon(monster, leader.styleId), kIconPlace);
    ExLabel* const name = addAt(*this, createNameLabel(monster), kNamePlace);
    name->setAnchor(pivot::kLeft);
    name->setScale(kNameScale);
    fitWidth(*name, kNameWidth);
    if (const Ref<ExLabel> type = createMonsterTypeName(monster))
        addAt(*this, type, kTypePlace)->setAnchor(pivot::kLeft);
    addLabel(*this, createRarityStar(monster.rarity), yellowText(12), kRarityPlace, pivot::kRight);
}

void UnionUserMonsterStatus::addParam(const MasterData& master, const _GuestUserData& player)
{
    addFigure("Lv", player.leader.level, {kColumnX[0], kLevelY});
    addFigure("ComposeNum", player.leader.plus, {kColumnX[1], kLevelY});
    addFigure("Atk", computeMonsterAtk(master, player), {kColumnX[0], kPowerY});
    addFigure("Def", computeMonsterDef(master, player), {kColumnX[1], kPowerY});

    const _SkillData& skill = master.skills.find(player.leader.skillId);
    const float left = kColumnX[0];
    addLabel(*this, generalText("Special") + "：", whiteText(11), {left, kSkillY}, pivot::kLeft);
    fitWidth(
        *addLabel(*this, skill.name, scarletText(12), {left + kFigureWidth, kSkillY}, pivot::kLeft),
        kSkillInfoWidth - kFigureWidth);
    fitWidth(*addLabel(*this, skill.info, whiteText(11), {left, kSkillInfoTop}, pivot::kTopLeft),
             kSkillInfoWidth);
}

void UnionUserMonsterStatus::addEquipment(const MasterData& master, const _UserWeaponData& piece,
                                          float left)
{
    const _ItemData& item = master.items.find(piece.itemId);
    const Vec origin{left, 0};
    addAt(*this, createItemIcon(item), origin + kItemIconOffset);
    const std::string& name = piece.itemId == 0 ? generalText("None") : item.name;
    fitWidth(*addLabel(*this, name, whiteText(18), origin + kItemNameOffset, pivot::kLeft),
             kItemNameWidth);
    addFigure("Atk", computeWeaponAtk(master, piece), origin + kItemAtkOffset);
    addFigure("Def", computeWeaponDef(master, piece), origin + kItemDefOffset);
}

void UnionUserMonsterStatus::addFigure(const char* key, int figure, Vec place)
{
    addCaptionedFigure(*this, generalText(key), CPPMyStd::createNumberWithComma(figure),
                       place + Vec{kFigureWidth, 0});
}
