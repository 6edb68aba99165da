#include "GameLibs/UserData/UserMail.h"

#include <cstdint>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/UserData.h"

UserMail::UserMail(UserData& user)
    : GiftBox(user, {.path = "/user_mail/select.php", .tag = "_CreateMailData_"},
              "/user_mail/open.php", "_DeleteMailData_")
{
}

UserMailData UserMail::readRecord(const Row& row) const
{
    return {
        .id = row.id(1),
        .title = std::string(row.text(2)),
        .text = std::string(row.text(3)),
        .kind = row.number(4),
        .contentId = row.number(5),
        .date = std::string(row.text(6)),
        .amount = row.number(7),
    };
}

void UserMail::read(const Reply& reply)
{
    GiftBox::read(reply);
    hasNew = false;
    isOutdated = false;
    if (records().empty()) return;

    DatFileUtil::LastRegistData last = DatFileUtil::readLastRegist();
    const auto newest =
        static_cast<std::uint32_t>(CPPMyStd::dateToUnixTime(records().front().date));
    if (newest <= last.newestMail) return;
    hasNew = true;
    last.newestMail = newest;
    DatFileUtil::writeLastRegist(last);
    GameData::getInstance().footerEmphasis.insert(FooterButton::Home);
}

bool UserMail::hasRoom(const UserMailData& mail) const
{
    if (mail.kind != define("USER_MAIL_DISTRIBUTION_TYPE_ITEM")) return true;
    const int held = _user.items.getItemNum(static_cast<unsigned>(mail.contentId));
    return held <= define("USER_ITEM_NUM_MAX") - mail.amount;
}
