#pragma once

#include <map>

class UserItem;

// Tells which mails and presents fit among the player's items when the server opens them in order.
// Only items take room.
class GiftRoom
{
public:
    explicit GiftRoom(const UserItem& items) : _items(items) {}

    // Takes the gift's room, which a later gift then lacks. Returns false, and takes nothing, when
    // the player would hold too many.
    bool take(int kind, int contentId, int amount);

private:
    const UserItem& _items;
    std::map<int, int> _coming;  // by item id
};
