#pragma once

#include <array>

#include "GameLibs/UserData/UserTable.h"

// The player's bonuses for buying stones.
class UserStoneBuyBonus : public UserTable
{
public:
    explicit UserStoneBuyBonus(UserData& user)
        : UserTable(user, {.path = "/user_stone_buy_bonus/select.php",
                           .tag = "UserStoneBuyBonus",
                           .reply = Content::fields(1)})
    {
    }

    // Also collects a bonus that is still pending, without telling the player.
    bool checkSelect() override;

    // How often the player has bought each product.
    const std::array<int, 6>& purchases() const { return _bonusValues; }
    // An earlier purchase's bonus waits to be collected. The server counts that purchase only then,
    // so until then nobody can tell what bonus the next one brings.
    bool hasWaitingBonus() const { return _bonusWaiting; }
    // The next purchase brings the bonus for beginners.
    bool hasBeginnerBonus() const { return _beginnerBonus && !_bonusWaiting; }
    // The server knows that the player has been told of the beginners' bonus.
    bool isBeginnerTold() const { return _beginnerTold; }

    // Requests the bonus for a bought product, numbered from 1. Poll the check once a frame.
    void updateGetStoneBuyBonus(int product);
    bool checkGetStoneBuyBonus();

    struct Bonus
    {
        bool stones = false;    // extra stones
        bool reward = false;    // for the first purchase of the product
        bool beginner = false;  // the stones are those for beginners
        // The reply broke off, or the request was repeated: the lost reply to the first one may
        // have named the bonus.
        bool isUnknown = false;
    };
    // The bonus that the last purchase brought.
    const Bonus& lastBonus() const { return _bonusResultFlags; }

private:
    void read(const Reply& reply) override;
    void readPurchases(const Reply& reply, std::size_t field);

    std::array<int, 6> _bonusValues{};
    bool _beginnerBonus = false;
    bool _beginnerTold = false;
    bool _bonusWaiting = false;
    Bonus _bonusResultFlags;
    bool _quiet = false;     // the requested bonus isn't announced to the player
    bool _isCounted = true;  // the purchases are known to be what the server has counted
    Exchange _collection{{.path = "/user_stone_buy_bonus/update.php",
                          .tag = "UserStoneBuyBonusUpdate",
                          .reply = Content::fields(3),
                          .pays = true}};
};
