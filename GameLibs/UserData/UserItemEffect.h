#pragma once

#include <optional>
#include <vector>

#include "GameLibs/UserData/UserItemData.h"
#include "GameLibs/UserData/UserTable.h"

// Items that the player has used and that work for a time.
class UserItemEffect : public UserTable
{
public:
    explicit UserItemEffect(UserData& user)
        : UserTable(user, {.path = "/user_item_effect/select.php", .tag = "UserItemEffectSelect"})
    {
    }

    std::vector<UseItemEffectData> getActiveItemEffectType(int type) const;
    // Until when it works for this item, or opens this area; nothing when it doesn't.
    std::optional<std::time_t> isActiveEffect(int type, unsigned targetId) const;

    void addUserItemEffect(const UseItemEffectData& effect) { _effects.push_back(effect); }
    // Forgets those that are over.
    void sortUserItemEffect(std::time_t now);

private:
    void read(const Reply& reply) override;

    std::vector<UseItemEffectData> _effects;
};
