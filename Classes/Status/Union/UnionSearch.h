#pragma once

#include "Classes/Status/Union/UnionListScreen.h"

// The ways to find a new member: from a list, by id, or as the friend who has invited the player.
class UnionSearch : public UnionScreen
{
public:
    void init() override;
};

// Up to twenty strangers of about the player's level, to apply to.
class UnionSearchList : public UnionListScreen
{
public:
    void init() override;

private:
    void pushReloadButton();
    void httpRequestGetOtherUnion(Connecting& wait);
    void httpResponseGetOtherUnion();
    void showSelectPopup(const UnionData& row) override;
    void requestProcess(const _GuestUserData& candidate);
};
