#include "GameLibs/UserData/UserMail.h"

#include <algorithm>
#include <cstdint>
#include <utility>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/ResultCode.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/Rules/GiftRoom.h"
#include "GameLibs/UserData/UserData.h"

namespace {

UserMailData readMail(const Row& row)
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

}  // namespace

void UserMail::read(const Reply& reply)
{
    _mails.clear();
    for (const Row& row : reply.listed()) {
        _mails.push_back(readMail(row));
    }
    isOutdated = false;
    checkForNewMail();
}

void UserMail::checkForNewMail()
{
    // A mail from the future isn't news yet. If it counted as seen, it would hide all others until
    // its day. A day ahead is no future: until the server has told the time, the phone's clock
    // counts, and that may be slow.
    const std::time_t tomorrow = GameData::getInstance().getSystemTime() + kSecondsPerDay;
    std::time_t newest = 0;
    for (const UserMailData& mail : _mails) {
        const std::time_t date = CPPMyStd::dateToUnixTime(mail.date);
        if (date <= tomorrow) newest = std::max(newest, date);
    }
    DatFileUtil::LastRegistData last = DatFileUtil::readLastRegist();
    if (std::cmp_greater(last.newestMail, tomorrow)) last.newestMail = 0;
    if (std::cmp_less_equal(newest, last.newestMail)) return;
    newMailFlag = true;
    last.newestMail = static_cast<std::uint32_t>(newest);
    DatFileUtil::writeLastRegist(last);
    GameData::getInstance().footerEmphasis.insert(FooterButton::Home);
}

bool UserMail::hasRoom(const UserMailData& mail) const
{
    return GiftRoom(_user.items).take(mail.kind, mail.contentId, mail.amount);
}

void UserMail::deleteMailData(unsigned mailId)
{
    _opening.ask("&id=" + std::to_string(mailId));
    std::erase_if(_mails, [mailId](const UserMailData& mail) { return mail.id == mailId; });
}

void UserMail::deleteMailDataPlural()
{
    _openingAll.ask("&all=1");
    openGifts(_mails, &UserMailData::id, _user.items);
}

// A repeated request finds no mail if the first one has opened it and its reply was lost.
bool UserMail::checkOpening(Exchange& opening)
{
    return opening.check([this](const Reply& reply) {
        const bool isRepeated = !reply.isBookable();
        _wasOpened = isSuccess(reply) || isRepeated;
    });
}
