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
    // In one of the first two places if it is free, and otherwise in the given one.
    void setUserPresentItem(std::size_t place, const std::string& wish);
    // The later ones move up.
    void setUserPresentDelete(std::size_t place);

    // --- Presents for others

    // How many an ally has got from the player.
    int sentTo(std::uint32_t ownId) const { return valueAt(_sent, ownId); }
    // Nobody waits for the answers.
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

// What somebody wishes for, out of the answer to that question.
Wishes readWishes(const Reply& reply);
