#pragma once

#include <ctime>
#include <optional>
#include <vector>

#include "GameLibs/Common/Summon/SummonAnimationBridge.h"

class ItemMaster;
class Reply;
class SettingData;
class UserItem;
struct AppPackData;
struct _UserBaseData;

// The prices of the market's summons, and the reading of a draw's reply.

// One of the market's summons, drawn once or ten times.
struct LotGachaData
{
    enum Summon { Stone, Gold, Collabo };

    Summon summon = Stone;
    int slot = 0;  // of a collaboration; 0 for the other summons
    bool isTenPull = false;

    // The value of its define GACHA_TYPE_….
    int kind() const;
    // The same summon, drawn once or ten times.
    LotGachaData single() const { return {summon, slot, false}; }
    LotGachaData tenPull() const { return {summon, slot, true}; }

    bool operator==(const LotGachaData&) const = default;
};
// The summon whose single draw has that kind; nothing for any other kind.
std::optional<LotGachaData> findSummon(int kind, int slot);

// Returns true if the summon's odds are better than usual at `now`.
bool isOddsUp(const SettingData& settings, const LotGachaData& gacha, std::time_t now);

// --- Prices. None is below 0.

class SummonPrices
{
public:
    SummonPrices(const SettingData& settings, const AppPackData& activePack, int playerLevel);

    // In stones. The slot is a collaboration's, or 0.
    int getRealPrice(int count, int slot) const;
    int getGoldPrice(int count) const;
    // In the summon's own currency, whatever ticket or free draw the player has.
    int priceOf(const LotGachaData& gacha) const;

private:
    const SettingData& _settings;
    const int _stoneReduction;
    const int _goldReduction;
    const int _level;
};

// The player's tickets that are valid for one summon.
struct Tickets
{
    unsigned itemId = 0;  // the one to use first; 0: there is none
    int count = 0;        // of all kinds together
};
// A ticket made for this summon goes before one for any summon. The gold summon accepts none.
Tickets findTickets(const ItemMaster& items, const UserItem& held, const LotGachaData& gacha);

// The payment of one draw. Only one of the four fields is set.
struct Payment
{
    int stones = 0;
    int gold = 0;
    unsigned ticketId = 0;
    bool isFree = false;  // the player's free gold summon

    bool operator==(const Payment&) const = default;
};
Payment choosePayment(const LotGachaData& gacha, const SummonPrices& prices, const Tickets& tickets,
                      const _UserBaseData& me);
bool canPay(const _UserBaseData& me, const Payment& payment);
// Takes stones, gold or the free draw from the record, as the server has. A ticket is taken when
// the draw is sent.
void settle(_UserBaseData& me, const Payment& payment);

// --- The reply of /gacha/gacha.php

struct DrawReply
{
    // Whether the discount of a ten-pull is still there after this draw.
    struct Discount
    {
        LotGachaData gacha;
        bool isOpen;
    };

    std::vector<LotResult> results;
    std::vector<Discount> discounts;
};
// A draw brings at least one monster.
bool isWholeDraw(const Reply& reply);
DrawReply readDrawReply(const Reply& reply);
