#pragma once

#include <map>

#include "GameLibs/UserData/UserItemEffect.h"

// The items that the player holds by number: materials and special items. Weapons and guards are
// owned one by one (see UserWeapon).
class UserItem : public UserTable
{
public:
    explicit UserItem(UserData& user)
        : UserTable(user, {.path = "/user_item/select.php", .tag = "UserItemSelect"}), effects(user)
    {
    }

    // These come with the items once; from then on they are asked for alone.
    UserItemEffect effects;

    void select(bool ignoresCommonProcessing = false) override;
    bool checkSelect() override;

    int getItemNum(unsigned itemId) const { return valueAt(_held, itemId); }
    // Are there so many? Of an item that never was there, there are not even none.
    bool checkItemProssess(unsigned itemId, int count) const;
    // Would so many more be more than a player can hold? A weapon is always one too many.
    bool checkItemOver(unsigned itemId, int count) const;
    // The items of one kind that the player has, and how many of each.
    std::map<unsigned, int> getHaveItemDataMap(int kind) const;

    // So many more, or fewer.
    void setItemData(unsigned itemId, int change);

private:
    void read(const Reply& reply) override;
    bool isCounted(unsigned itemId) const;

    std::map<unsigned, int> _held;
};
