#pragma once

#include <map>

#include "GameLibs/UserData/UserTable.h"

// How often the player has made each trade of the soul shop.
class UserSoulShop : public UserTable
{
public:
    explicit UserSoulShop(UserData& user)
        : UserTable(user, {.path = "/soul_shop/user_soul_list.php",
                           .tag = "UserSoulShopBuyNum",
                           .reply = Content::such(isWhole)})
    {
    }

    int getTradeNum(unsigned soulId) const { return valueAt(_tradeCounts, soulId); }
    void countTrade(unsigned soulId) { ++_tradeCounts[soulId]; }

private:
    static bool isWhole(const Reply& reply);
    void read(const Reply& reply) override;

    std::map<unsigned, int> _tradeCounts;
};
