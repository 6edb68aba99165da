#pragma once

#include "GameLibs/UserData/GiftBox.h"
#include "GameLibs/UserData/UserMailData.h"

// The player's mail, the newest first.
class UserMail : public GiftBox<UserMailData, &UserMailData::id>
{
public:
    explicit UserMail(UserData& user);

    // The last reply brought a mail that this device hadn't seen. The home screen shows that once.
    bool hasNew = false;
    // True after the player was away from the game: new mail may have arrived.
    bool isOutdated = false;

    // False when the mail's items would exceed the most that the player can hold.
    bool hasRoom(const UserMailData& mail) const override;

private:
    UserMailData readRecord(const Row& row) const override;
    void read(const Reply& reply) override;
};
