#pragma once

#include "Classes/Status/Union/UnionListScreen.h"

// The cheers' hub: who has cheered the player, and the ways to the members and the material slot.
class UnionYellIndex : public UnionScreen
{
public:
    void init() override;
    void proc() override;

private:
    void addLogPanel();
    void initMenu();
    void initYellLog(const Reply& reply);

    engine::Sprite* _headline = nullptr;
    engine::Node* _panel = nullptr;
    engine::Sprite* _spinner = nullptr;
    Exchange _log{{.path = "/user_yell/select.php",
                   .tag = "UserYellSelect",
                   .reply = Content::counted(2, 2),
                   .awaited = false}};
};

// The members, to cheer one by one or all at once. The server decides who can still be cheered.
class UnionYellList : public UnionListScreen
{
public:
    void init() override;

private:
    void httpRequestGetFriendData(Connecting& wait);
    void httpResponseGetFriendData();
    void addAllYellButton();
    bool isEnabled(const UnionData& row) const override { return !row.userData.replyFlag; }

    void showSelectPopup(const UnionData& row) override;
    void pushAllYellButton();
    void httpRequestUpdateSlotCnt(const std::string& fields, const _GuestUserData& member);
    void httpResponseUpdateSlotCnt(const Reply& reply);
    void showYellResultPopup(const _GuestUserData& member);

    bool _cheeredAll = false;
    int _result = 0;  // the code of the last cheer's reply
};
