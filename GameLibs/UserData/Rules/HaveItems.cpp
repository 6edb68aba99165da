#include "GameLibs/UserData/Rules/HaveItems.h"

#include "GameLibs/UserData/Rules/Power.h"
#include "GameLibs/UserData/UserData.h"

namespace StatusUtil {

namespace {

void addHaveWeapon(std::vector<HaveItemData>& rows, const UserData& user)
{
    const ItemMaster& items = user.master.items;
    for (const auto& [uniqueId, weapon] : user.weapons.records()) {
        const _ItemData& item = items.find(weapon.itemId);
        if (item.id == 0) continue;
        rows.push_back({item.id, item.kind, item.rarity, getAtk(items, weapon),
                        getDef(items, weapon), weapon.plus});
    }
}

void addHaveItem(int kind, std::vector<HaveItemData>& rows, const UserData& user)
{
    for (const auto& [itemId, count] : user.items.getHaveItemDataMap(kind)) {
        const _ItemData& item = user.master.items.find(itemId);
        if (item.id == 0) continue;
        rows.push_back({item.id, item.kind, item.rarity, item.attack, item.defence, count});
    }
}

}  // namespace

std::vector<HaveItemData> makeHaveItem(const UserData& user)
{
    std::vector<HaveItemData> rows;
    addHaveWeapon(rows, user);
    addHaveItem(_ItemData::Material, rows, user);
    addHaveItem(_ItemData::SpecialItem, rows, user);
    return rows;
}

}  // namespace StatusUtil
