#pragma once

#include <cstdint>

#include "GameLibs/UserData/UserTable.h"

// The invitation that brought the player to the game.
class UserInvite : public UserTable
{
public:
    explicit UserInvite(UserData& user)
        : UserTable(user, {.path = "/user_invite/check.php",
                           .tag = "UserInviteCheck",
                           .reply = Content::fields(1)})
    {
    }

    bool isInvited() const { return _inviteCount > 0; }

    // True while the player searches by id for the friend who invited them to the game.
    bool invitePending = false;
    // Call after the player has applied to `ownId`. If that is the inviting friend, the server is
    // told, once.
    void insertInviteData(std::uint32_t ownId);

    // Reports the player's new level, for which the inviting friend may get a reward.
    void incentive();

private:
    void read(const Reply& reply) override;

    int _inviteCount = 0;
    int _incentivesSent = 0;  // since the launch; makes each tag unique
};
