#pragma once

#include <optional>
#include <vector>

#include "GameLibs/UserData/Records/UseItemEffectData.h"
#include "GameLibs/UserData/UserTable.h"

// Items that the player has used and that work for a time.
class UserItemEffect : public UserTable
{
public:
    explicit UserItemEffect(UserData& user)
        : UserTable(user, {.path = "/user_item_effect/select.php",
                           .tag = "UserItemEffectSelect",
                           .reply = Content::counted(3, 6)})
    {
    }

    std::vector<UseItemEffectData> getActiveItemEffectType(int type) const;
    // The end time of the effect of this type on an item or area; nothing when none is active.
    std::optional<std::time_t> isActiveEffect(int type, unsigned targetId) const;

    // Removes the effects that have expired.
    void sortUserItemEffect(std::time_t now);

private:
    void read(const Reply& reply) override;

    std::vector<UseItemEffectData> _effects;
};
