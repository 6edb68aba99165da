#include "GameLibs/UserData/UserInvite.h"

#include <string>

void UserInvite::read(const Reply& reply)
{
    _inviteCount = reply.number(1);
    invitePending = false;
}

void UserInvite::insertInviteData(std::uint32_t ownId)
{
    if (!invitePending || isInvited()) return;
    invitePending = false;
    _inviteCount = 1;
    sendUnawaited({.path = "/user_invite/insert.php",
                   .tag = "UserInviteInsert",
                   .reply = Content::none(),
                   .fields = "&invite_own_id=" + std::to_string(ownId),
                   .ignoresCommonProcessing = true});
}

void UserInvite::incentive()
{
    // A run can bring several levels, and a retry must send the request for each.
    sendUnawaited({.path = "/user_invite/incentive.php",
                   .tag = "UserInviteIncentive" + std::to_string(++_incentivesSent),
                   .reply = Content::none()});
}
