#pragma once

#include <cstdint>
#include <ctime>
#include <map>
#include <string>
#include <vector>

#include "GameLibs/UserData/ColumnUpdate.h"
#include "GameLibs/UserData/GuestUserData.h"
#include "GameLibs/UserData/UserPresentBoxData.h"
#include "GameLibs/UserData/UserTable.h"

// The presents that the player wishes for, and those that the player has sent to allies.
class UserPresent : public UserTable
{
public:
    explicit UserPresent(UserData& user)
        : UserTable(user, {.path = "/user_present/select.php", .tag = "userPresentSelect"})
    {
    }

    void select(bool ignoresCommonProcessing = false) override;
    bool checkSelect() override;

    // --- Wishes. The server is told.

    const Wishes& wishes() const { return _wishes; }
    // Stores the wish in one of the first two places if one is free, otherwise in `place`.
    void setUserPresentItem(std::size_t place, const std::string& wish);
    // Deletes a wish; the later wishes move up.
    void setUserPresentDelete(std::size_t place);

    // --- Presents for others

    // The number of presents that the player has sent to an ally.
    int sentTo(std::uint32_t ownId) const { return valueAt(_sent, ownId); }
    // Sends the presents without awaiting the replies.
    void send(const std::vector<_UserPresentBoxData>& presents, std::time_t now);

private:
    void read(const Reply& reply) override;
    void updateUserPresent();

    Wishes _wishes = kNoWishes;
    std::map<std::uint32_t, int> _sent;
    Exchange _sentSelect{"/user_present_send/select.php", "userPresentSendSelect"};
    const ColumnUpdate _update{"/user_present/update.php", "userPresentUpdate", 6, false};
    int _deliveries = 0;
};

// Reads a player's wishes from the server's reply.
Wishes readWishes(const Reply& reply);
