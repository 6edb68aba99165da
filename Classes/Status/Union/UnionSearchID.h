#pragma once

#include "Classes/Status/Union/UnionScreen.h"

// Looks for a player by a typed id: the player's record, then the leader, then its equipment.
class UnionSearchID : public UnionScreen
{
public:
    void init() override;
    void proc() override;

private:
    void addSearchIdEditBox();
    bool checkTypedId();
    void pushSearchButton();

    void httpRequestSearchID(Connecting& wait);
    void httpResponseSearchID(const Reply& reply);
    void httpResponseGetMonsterData(const Reply& reply);
    void httpResponseGetWeaponData(const Reply& reply);
    void showNotFoundPopup(const Reply& reply);

    engine::TextBox* _box = nullptr;
    ExLabel* _message = nullptr;
    engine::MenuItem* _searchButton = nullptr;
    _GuestUserData _found;
    Exchange _player{
        {.path = "/user_chara/select.php", .tag = "_SearchID_", .handles = {kAnyRefusal}}};
    Exchange _monster{
        {.path = "/user_monster/select.php", .tag = "_GetMonsterData_", .handles = {kAnyRefusal}}};
    Exchange _weapons{
        {.path = "/user_weapon/select.php", .tag = "_GetWeaponData_", .handles = {kAnyRefusal}}};
};

// The player who was found by id, with the button to apply.
class UnionSearchResult : public UnionScreen
{
public:
    void init() override;

private:
    void pushApplyUnionButton();
    void pushMonsterStatusButton();
    void pushReturnButton();

    const _GuestUserData _found = _user.unions.unionUserData;
    bool _namedInviter = false;  // the found player has been registered as the inviting friend
};
