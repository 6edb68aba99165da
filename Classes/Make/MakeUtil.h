#pragma once

#include <set>

#include "GameLibs/Core/HttpConnection.h"

class UserData;

// The two requests by which the server takes items and weapons from the player. Poll the check once
// a frame: it is true when the reply is in and the tables that it names have been reloaded.
class MakeUtil
{
public:
    explicit MakeUtil(UserData& user) : _user(user) {}

    void materialConsume(unsigned blendId, const std::set<unsigned>& weaponIds);
    bool checkMaterialConsume() { return check(_consume); }

    // Sells `count` pieces of an item, or some weapons.
    void sellItemDelete(unsigned itemId, int count);
    void sellItemDelete(const std::set<unsigned>& weaponIds);
    bool checkSellItemDelete() { return check(_sale); }

private:
    bool check(Exchange& exchange);
    bool checkUpdateOther();

    UserData& _user;
    Exchange _consume{{.path = "/user_make/consume_material.php",
                       .tag = "MakeMaterialConsume",
                       .reply = Content::values(2),
                       .pays = true}};
    Exchange _sale{{.path = "/user_make/sell_item_delete.php",
                    .tag = "SellItemDelete",
                    .reply = Content::values(2),
                    .pays = true}};
    bool _reloadsItems = false;
    bool _reloadsWeapons = false;
};
