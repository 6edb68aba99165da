#pragma once

#include "GameLibs/UserData/GiftBox.h"
#include "GameLibs/UserData/UserPresentBoxData.h"

// The presents that the player has got from allies.
class UserPresentBox : public GiftBox<_UserPresentBoxData, &_UserPresentBoxData::presentId>
{
public:
    explicit UserPresentBox(UserData& user);

    // Discards a present.
    void deletePresentBoxData(unsigned presentId);

private:
    _UserPresentBoxData readRecord(const Row& row) const override;
};
