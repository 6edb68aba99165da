#pragma once

#include <cstdint>

#include "GameLibs/UserData/UserTable.h"

// Who has invited the player to the game.
class UserInvite : public UserTable
{
public:
    explicit UserInvite(UserData& user)
        : UserTable(user, {.path = "/user_invite/check.php", .tag = "UserInviteCheck"})
    {
    }

    bool isInvited() const { return _inviters > 0; }

    // The player looks for that friend by id, not for just anybody.
    bool invitePending = false;
    // The player has asked this one to become an ally: if it was that friend, the server hears who
    // it is, once.
    void insertInviteData(std::uint32_t ownId);

    // That friend may get something for the player's new level.
    void incentive();

private:
    void read(const Reply& reply) override;

    int _inviters = 0;
    int _levels = 0;  // told since the start
};
