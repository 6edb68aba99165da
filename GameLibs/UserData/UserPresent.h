#pragma once

#include <cstdint>
#include <ctime>
#include <map>
#include <string>
#include <vector>

#include "GameLibs/UserData/ColumnUpdate.h"
#include "GameLibs/UserData/Records/GuestUserData.h"
#include "GameLibs/UserData/Records/UserPresentBoxData.h"
#include "GameLibs/UserData/UserTable.h"

// The presents that the player wishes for, and those that the player has sent to allies.
class UserPresent : public UserTable
{
public:
    explicit UserPresent(UserData& user)
        : UserTable(user, {.path = "/user_present/select.php",
                           .tag = "userPresentSelect",
                           .reply = Content::foundRecord(4)})
    {
    }

    void select(bool ignoresCommonProcessing = false) override;
    bool checkSelect() override;

    // --- Wishes. Each change is sent to the server.

    const Wishes& wishes() const { return _presentSlots; }
    // Stores the wish in one of the first two places if one is free, otherwise in `place`.
    void setUserPresentItem(std::size_t place, const std::string& wish);
    // Deletes a wish; the later wishes move up.
    void setUserPresentDelete(std::size_t place);

    // --- Presents for others

    // The number of presents that the player has sent to an ally.
    int sentTo(std::uint32_t ownId) const { return valueAt(_sendCounts, ownId); }
    // Sends the presents without awaiting the replies.
    void send(const std::vector<_UserPresentBoxData>& presents, std::time_t now);

private:
    void read(const Reply& reply) override;
    bool checkUserPresentSendRequestData();
    void updateUserPresent();
    void addPresentBoxData(const std::vector<_UserPresentBoxData>& presents) const;
    void updateUserPresentSend(const std::vector<std::uint32_t>& receivers) const;

    Wishes _presentSlots = kNoWishes;
    std::map<std::uint32_t, int> _sendCounts;
    Exchange _sentSelect{"/user_present_send/select.php", "userPresentSendSelect",
                         Content::records(3, 3)};
    const ColumnUpdate _update{
        {.path = "/user_present/update.php", .tag = "userPresentUpdate", .reply = Content::none()},
        6};
    // Part of the tags of send(), so that a retry repeats every delivery and not only the last.
    int _deliveries = 0;
};

// Reads a player's wishes from the server's reply.
Wishes readWishes(const Reply& reply);
