#pragma once

#include "GameLibs/UserData/PartyData.h"
#include "GameLibs/UserData/UserTable.h"

// The player's parties.
class UserParty : public UserTable
{
public:
    explicit UserParty(UserData& user)
        : UserTable(user, {.path = "/user_party/select.php", .tag = "UserPartySelect"})
    {
    }

private:
    void read(const Reply& reply) override;
};
