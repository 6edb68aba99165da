#include "Classes/Make/SelectRefineItem.h"

#include "Classes/Make/MakePages.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"

using namespace engine;

void SelectRefineItem::init()
{
    const bool isWeapon = _choice.kind == _ItemData::Weapon;
    greet(generalText(isWeapon ? "Weapon" : "Guard"));
    addWayBack(place::kSelectRefineType);

    _weapons = _user.weapons.getWeaponIDByType(isWeapon ? _ItemData::Weapon : _ItemData::Guard);
    if (_weapons.empty()) return addEmptyListPanel(*this, emptyListPlace());
    RowList* const list = add(RowList::create(
        this, {.count = [this] { return _weapons.size(); },
               .create = [this](std::size_t row) { return createRow(_weapons[row]); },
               .chosen = [this](std::size_t row) { selectWeapon(_weapons[row]); },
               .align = RowList::Align::Top}));
    scrollTakeOver(list, isWeapon ? _choice.weaponRefineScroll : _choice.guardRefineScroll);
}

Ref<Node> SelectRefineItem::createRow(unsigned weaponId) const
{
    const ItemRow row = createWeaponRow(_user, weaponId);
    markWearer(row, _user, weaponId);
    return row.row;
}

void SelectRefineItem::selectWeapon(unsigned weaponId)
{
    _choice.item = weaponId;
    chooseScreen(place::kIndividualRefineItem);
}
