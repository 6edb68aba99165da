#pragma once

#include <algorithm>
#include <map>
#include <vector>

#include "engine/Log.h"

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

// Removes the gifts that the server opens when it is asked for all: of the first ten those that
// fit. Returns false when one of the ten stays.
template <class Gift>
bool openGifts(std::vector<Gift>& gifts, unsigned Gift::* id, const UserItem& items)
{
    constexpr std::size_t kOpenedAtOnce = 10;
    const auto end = gifts.begin() + std::min(gifts.size(), kOpenedAtOnce);
    GiftRoom room(items);
    const auto left = std::remove_if(gifts.begin(), end, [&](const Gift& gift) {
        const bool opens = room.take(gift.kind, gift.contentId, gift.amount);
        if (opens) engine::log("Delete now %u", gift.*id);
        return opens;
    });
    const bool allFit = left == gifts.begin();
    gifts.erase(left, end);
    return allFit;
}
