#pragma once

#include <ctime>
#include <map>

#include "GameLibs/UserData/UserTable.h"

// The time at which the player bought each pack. SettlementData.h decides whether a pack is still
// in force.
class UserAppPack : public UserTable
{
public:
    explicit UserAppPack(UserData& user)
        : UserTable(user, {.path = "/user_apppack/select.php",
                           .tag = "SelectUserApppack",
                           .reply = Content::counted(2, 2)})
    {
    }

    // By the pack's id.
    const std::map<int, std::time_t>& records() const { return _appPackTimes; }
    void add(int pack, std::time_t time) { _appPackTimes[pack] = time; }

private:
    void read(const Reply& reply) override;

    std::map<int, std::time_t> _appPackTimes;
};
