#include "GameLibs/UserData/UserPresentBox.h"

#include "GameLibs/UserData/Rules/GiftRoom.h"
#include "GameLibs/UserData/UserData.h"

void UserPresentBox::read(const Reply& reply)
{
    _presentBox.clear();
    for (const Row& row : reply.listed()) {
        _presentBox.push_back({
            .ownerId = row.id(0),
            .presentId = row.id(1),
            .senderId = row.id(2),
            .message = std::string(row.text(3)),
            .kind = row.number(4),
            .contentId = row.number(5),
            .amount = row.number(7),
            .senderMonster = row.id(8),
            .name = std::string(row.text(9)),
        });
    }
}

bool UserPresentBox::hasRoom(const _UserPresentBoxData& present) const
{
    return GiftRoom(_user.items).take(present.kind, present.contentId, present.amount);
}

void UserPresentBox::deletePresentBoxData(unsigned presentId, bool opens)
{
    if (opens)
        _opening.ask("&id=" + std::to_string(presentId));
    else
        sendDeletion("/user_present_box/delete.php", "UserPresentDelete", {presentId});
    std::erase_if(_presentBox, [presentId](const _UserPresentBoxData& present) {
        return present.presentId == presentId;
    });
}

bool UserPresentBox::deletePresentBoxDataPlural()
{
    _openingAll.ask("&all=1");
    return openGifts(_presentBox, &_UserPresentBoxData::presentId, _user.items);
}
