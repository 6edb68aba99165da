#pragma once

#include "GameLibs/UserData/UserMailData.h"
#include "GameLibs/UserData/UserTable.h"

// The player's mail.
class UserMail : public UserTable
{
public:
    explicit UserMail(UserData& user)
        : UserTable(user, {.path = "/user_mail/select.php", .tag = "_CreateMailData_"})
    {
    }

private:
    void read(const Reply& reply) override;
};
