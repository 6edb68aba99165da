#include "Classes/Land/Equip.h"

#include <algorithm>

#include "Classes/Land/LandParts.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/ItemRows.h"
#include "GameLibs/Pictures/ListRows.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Rules/Power.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr float kTouchedRowScale = 1.1f;
constexpr float kWornLabelLift = 14;  // above the icon's middle

// The popup. Parts are of its size.
constexpr Vec kPageOffset{0, 20};
constexpr Vec kNamePart{0.5f, 0.9f};
constexpr float kNameWidthPart = 0.9f;
constexpr Vec kIconPart{0.2f, 0.64f};
constexpr Vec kFiguresPart{0.55f, 0.785f};
constexpr float kFigureSpacing = 2;
constexpr Vec kTribesPart{0.3f, 0.35f};
constexpr Vec kTribesOffset{0, 12};
constexpr Vec kHeadingPart{0.5f, 0.3f};
constexpr Vec kTextPart{0.08f, 0.255f};
constexpr float kTextWidthPart = 0.84f;
constexpr float kTextHeightPart = 0.225f;

Ref<Sprite> createCheckPage(const ItemMaster& items, const _UserWeaponData& piece)
{
    const _ItemData& item = items.find(piece.itemId);
    const Ref<Sprite> page = createPicture("monsterStatusFrame.png");
    LayoutUtility::fitWidth(*addAt(*page, createItemNameLabel(item), placeOn(*page, kNamePart)),
                            kNameWidthPart * page->size().width);
    addAt(*page, createMarkedItemIcon(item, createPlusNumStr(piece.plus)),
          placeOn(*page, kIconPart));
    createItemDetail(*page, placeOn(*page, kFiguresPart), item, getAtk(items, piece),
                     getDef(items, piece), kFigureSpacing);
    createTribeLimit(*page, item, placeOn(*page, kTribesPart) + kTribesOffset, purpleText(11),
                     pivot::kMiddle);
    addLabel(*page, "【" + generalText("ExplanationSentence") + "】", scarletText(11),
             placeOn(*page, kHeadingPart));
    addLabel(*page, item.text, whiteText(11), placeOn(*page, kTextPart), pivot::kTopLeft)
        ->fitDimensions(
            {kTextWidthPart * page->size().width, kTextHeightPart * page->size().height});
    return page;
}

}  // namespace

void Equip::init()
{
    const _UserMonsterData& monster = _user.monsters.find(_user.land.selectedUniqueId);
    if (monster.monsterId == 0) return openScreen(place::kMonsterMenu);
    addReturnButton(place::kMonsterDetail);
    if (wornBy(monster) != 0)
        addStageCornerButton(*this, "buttonRemoveEquip.png", "",
                             {this, [this] { pushRemoveEquip(); }});

    _pieces = _user.weapons.getWeaponIDByType(_user.land.equipping);
    if (_pieces.empty()) return addEmptyListPanel(*this, {size().width / 2, size().height / 3});
    RowList* const list = add(RowList::create(
        this, {.count = [this] { return _pieces.size(); },
               .create = [this](std::size_t index) { return createRow(_pieces[index]); },
               .chosen = [this](std::size_t index) { viewEquipCheckPopUp(_pieces[index]); }}));
    list->setTouchedScale(kTouchedRowScale);
    scrollTakeOver(list, isWeapon() ? _user.land.weaponScroll : _user.land.guardScroll);
}

// --- Weapon or guard

unsigned Equip::wornBy(const _UserMonsterData& monster) const
{
    return isWeapon() ? monster.weaponId : monster.guardId;
}

std::vector<unsigned> Equip::wearersOf(unsigned piece) const
{
    std::vector<unsigned> wearers;
    for (const auto& [uniqueId, monster] : _user.monsters.records()) {
        if (wornBy(monster) == piece) wearers.push_back(uniqueId);
    }
    return wearers;
}

void Equip::setWorn(unsigned uniqueId, unsigned piece)
{
    if (isWeapon()) {
        _user.monsters.setAtkWeaponID(uniqueId, piece);
    } else {
        _user.monsters.setDefWeaponID(uniqueId, piece);
    }
}

// --- The list

Ref<Node> Equip::createRow(unsigned piece) const
{
    const _UserWeaponData& own = _user.weapons.find(piece);
    const int power = isWeapon() ? getAtk(_master.items, own) : getDef(_master.items, own);
    const ItemRow parts = createItemRow(
        _master.items.find(own.itemId), createPlusNumStr(own.plus),
        generalText(isWeapon() ? "Atk" : "Def") + "：" + CPPMyStd::createNumberWithComma(power));

    const Ref<Sprite>& row = parts.row;
    const std::vector<unsigned> wearers = wearersOf(piece);
    if (wearers.empty()) return row;
    if (std::ranges::count(wearers, _user.land.selectedUniqueId) > 0) {
        listRow::addMask(*row);
    } else {
        const _UserMonsterData& wearer = _user.monsters.find(wearers.front());
        showWearer(parts, _master.monsters.find(wearer.monsterId), wearer.styleId);
    }
    addLabel(*row, generalText("Equip"), redText(11), parts.iconMiddle() + Vec{0, kWornLabelLift});
    return row;
}

void Equip::viewEquipCheckPopUp(unsigned piece)
{
    playSound(sound::kPress);
    const _UserWeaponData& own = _user.weapons.find(piece);
    openPopupWith(createCheckPage(_master.items, own), kPageOffset);

    const unsigned monsterId = _user.monsters.find(_user.land.selectedUniqueId).monsterId;
    if (!_master.items.find(own.itemId).isFor(_master.monsters.find(monsterId).tribe()))
        return awaitClose();
    awaitYesNo(
        {.yes = {this, [this, piece] { putOn(piece); }}, .yesButton = PopUpButton::Equipment});
}

void Equip::putOn(unsigned piece)
{
    for (const unsigned wearer : wearersOf(piece)) {
        setWorn(wearer, 0);
    }
    setWorn(_user.land.selectedUniqueId, piece);
    openScreen(place::kMonsterDetail);
}

void Equip::pushRemoveEquip()
{
    playSound(sound::kPress);
    setWorn(_user.land.selectedUniqueId, 0);
    openScreen(place::kMonsterDetail);
}
