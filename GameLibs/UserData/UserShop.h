#pragma once

#include <map>
#include <string>
#include <vector>

#include "Classes/MasterData/ShopSellData.h"
#include "GameLibs/UserData/UserTable.h"

// The player's purchase counts for the limited offers of the special-item shop.
class UserShop : public UserTable
{
public:
    explicit UserShop(UserData& user)
        : UserTable(user, {.path = "/user_shop/get_buy_num.php",
                           .tag = "userShopBuyNum",
                           .reply = Content::fields(1)})
    {
    }

    // Requests the counts for these offers. checkSelect() returns true when they have arrived.
    void selectUserShopBuyNum(const std::vector<ShopSellData>& offers);

    int getBuyNum(unsigned shopId) const { return valueAt(_buyCounts, shopId); }
    void countPurchase(unsigned shopId) { ++_buyCounts[shopId]; }

private:
    std::string fields() const override { return "&get_ids=" + _offers; }
    void read(const Reply& reply) override;

    std::string _offers;  // ",id:on sale" for each limited offer
    std::map<unsigned, int> _buyCounts;
};
