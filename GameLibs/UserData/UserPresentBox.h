#pragma once

#include <string_view>
#include <vector>

#include "GameLibs/UserData/Records/UserPresentBoxData.h"
#include "GameLibs/UserData/UserTable.h"

// The presents that the player has got from allies and not opened yet.
class UserPresentBox : public UserTable
{
public:
    explicit UserPresentBox(UserData& user)
        : UserTable(user, {.path = "/user_present_box/select.php",
                           .tag = "UserPresentSelect",
                           .reply = Content::counted(3, 8)})
    {
    }

    const std::vector<_UserPresentBoxData>& records() const { return _presentBox; }

    // False when the player would hold too many of the present's items.
    bool hasRoom(const _UserPresentBoxData& present) const;
    // Opens one present, which leaves the box at once. Poll the check once a frame: true when the
    // server has handed out the present. Without `opens` the present is thrown away.
    void deletePresentBoxData(unsigned presentId, bool opens = true);
    bool checkDeletePresentBoxDataResponse() { return _opening.check(); }
    // The same for the first ten presents. Returns false when one of them stays for want of room.
    bool deletePresentBoxDataPlural();
    bool checkDeletePresentBoxDataPluralResponse() { return _openingAll.check(); }

private:
    void read(const Reply& reply) override;

    std::vector<_UserPresentBoxData> _presentBox;
    // The server has no such present, because a first request has opened it and its reply was lost.
    static constexpr std::string_view kOpenedBefore = "SERVER_RETURN_CODE_DATA_NONE";
    Exchange _opening{{.path = "/user_present_box/open.php",
                       .tag = "UserPresentBoxDelete",
                       .reply = Content::none(),
                       .handles = {kOpenedBefore}}};
    Exchange _openingAll{{.path = "/user_present_box/open.php",
                          .tag = "UserPresentPlural",
                          .reply = Content::none(),
                          .handles = {kOpenedBefore}}};
};
