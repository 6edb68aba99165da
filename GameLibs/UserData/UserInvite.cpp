#include "GameLibs/UserData/UserInvite.h"

#include <string>

void UserInvite::read(const Reply& reply)
{
    _inviters = reply.number(1);
    invitePending = false;
}

void UserInvite::insertInviteData(std::uint32_t ownId)
{
    if (!invitePending || isInvited()) return;
    invitePending = false;
    _inviters = 1;
    HttpConnection::getInstance().connect({.path = "/user_invite/insert.php",
                                           .tag = "UserInviteInsert",
                                           .fields = "&invite_own_id=" + std::to_string(ownId),
                                           .awaited = false,
                                           .ignoresCommonProcessing = true});
}

void UserInvite::incentive()
{
    // Several levels may come at once, and each counts.
    HttpConnection::getInstance().connect({.path = "/user_invite/incentive.php",
                                           .tag = "UserInviteIncentive" + std::to_string(++_levels),
                                           .awaited = false});
}
