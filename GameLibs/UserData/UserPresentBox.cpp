#include "GameLibs/UserData/UserPresentBox.h"

UserPresentBox::UserPresentBox(UserData& user)
    : GiftBox(user, {.path = "/user_present_box/select.php", .tag = "UserPresentSelect"},
              "/user_present_box/open.php", "UserPresentBoxDelete")
{
}

void UserPresentBox::deletePresentBoxData(unsigned presentId)
{
    remove(presentId);
    const std::string id = std::to_string(presentId);
    HttpConnection::getInstance().connect({.path = "/user_present_box/delete.php",
                                           .tag = "UserPresentDelete" + id,
                                           .fields = "&ids=" + id,
                                           .awaited = false});
}

_UserPresentBoxData UserPresentBox::readRecord(const Row& row) const
{
    return {
        .receiver = row.id(0),
        .presentId = row.id(1),
        .sender = row.id(2),
        .text = std::string(row.text(3)),
        .kind = row.number(4),
        .contentId = row.number(5),
        .amount = row.number(7),
        .senderIcon = row.id(8),
        .name = std::string(row.text(9)),
    };
}
