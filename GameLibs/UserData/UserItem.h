#pragma once

#include <cstdint>
#include <map>

#include "GameLibs/UserData/UserItemEffect.h"

// The items that the player holds by number: materials and special items. Weapons and guards are
// owned one by one (see UserWeapon).
class UserItem : public UserTable
{
public:
    explicit UserItem(UserData& user)
        : UserTable(user, {.path = "/user_item/select.php",
                           .tag = "UserItemSelect",
                           .reply = Content::records(3, 3)}),
          effects(user)
    {
    }

    // The first select() loads the effects too; later ones load only the items.
    UserItemEffect effects;

    void select(bool ignoresCommonProcessing = false) override;
    bool checkSelect() override;

    int getItemNum(unsigned itemId) const { return valueAt(_held, itemId); }
    // True when the player holds at least `count`. False for an item never held, even with a count
    // of 0.
    bool checkItemProssess(unsigned itemId, int count) const;
    // True when the player can hold `count` more. Weapons aren't counted.
    bool hasRoom(unsigned itemId, std::int64_t count) const;
    // True when a shop can't sell `count` more, for lack of room. Always true for a weapon, and
    // never for an item that the player hasn't had yet: intended.
    bool checkItemOver(unsigned itemId, int count) const;
    // The items of one kind that the player has, and how many of each.
    std::map<unsigned, int> getHaveItemDataMap(int kind) const;
    // The player's special items with one effect, a define ITEM_EFFECT_TYPE_….
    struct Stock
    {
        unsigned firstId = 0;  // the item to use first; 0: the player has none
        int count = 0;         // of all these items together
    };
    Stock findStock(int effectType) const;

    // Adds `change`, which may be negative, to the item's count.
    void setItemData(unsigned itemId, int change);

private:
    void read(const Reply& reply) override;
    bool isCounted(unsigned itemId) const;

    std::map<unsigned, int> _held;
};
