#pragma once

#include <vector>

class UserData;

// What the player owns. Classes/Status/Union/StatusUtil.h has the rest of this namespace.
namespace StatusUtil {

// An owned weapon or guard, or a stack of another item.
struct HaveItemData
{
    unsigned itemId = 0;
    int itemKind = 0;  // an _ItemData::Kind
    int rarity = 0;
    int atk = 0;
    int def = 0;
    int count = 0;  // of a weapon or guard: its plus value
};

// Weapons and guards by unique id, then materials and special items by item id. Items that the
// master table lacks are left out.
std::vector<HaveItemData> makeHaveItem(const UserData& user);

}  // namespace StatusUtil
