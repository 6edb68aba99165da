#include "GameLibs/UserData/UserInvite.h"

void UserInvite::read(const Reply&)
{
}

void UserInvite::incentive()
{
    HttpConnection::getInstance().connect(
        {.path = "/user_invite/incentive.php", .tag = "UserInviteIncentive", .awaited = false});
}
