#pragma once

#include "Classes/Status/Union/UnionScreen.h"
#include "engine/TextBox.h"

// Looks for a player by a typed id: the player's record, then the leader, then its equipment.
class UnionSearchID : public UnionScreen
{
public:
    void init() override;

private:
    void addSearchIdEditBox();
    bool checkTypedId();
    void pushSearchButton();

    void httpRequestSearchID(Connecting& wait);
    void httpResponseSearchID(const Reply& reply);
    void httpRequestGetMonsterData();
    void httpResponseGetMonsterData(const Reply& reply);
    void httpRequestGetWeaponData();
    void httpResponseGetWeaponData(const Reply& reply);
    void showNotFoundPopup();

    static constexpr char kPlayerTag[] = "_SearchID_";
    static constexpr char kMonsterTag[] = "_GetMonsterData_";
    static constexpr char kWeaponsTag[] = "_GetWeaponData_";

    engine::TextBox* _box = nullptr;
    ExLabel* _message = nullptr;
    engine::MenuItem* _searchButton = nullptr;
    _GuestUserData _found;
    Exchange _player{{.path = "/user_chara/select.php",
                      .tag = kPlayerTag,
                      .reply = Content::foundRecord(10),
                      .handles = {kAnyRefusal}}};
    Exchange _monster{{.path = "/user_monster/select.php",
                       .tag = kMonsterTag,
                       .reply = Content::counted(3, 11),
                       .handles = {kAnyRefusal}}};
    Exchange _weapons{{.path = "/user_weapon/select.php",
                       .tag = kWeaponsTag,
                       .reply = Content::counted(3, 10),
                       .handles = {kAnyRefusal}}};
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
