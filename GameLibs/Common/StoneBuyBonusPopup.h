#pragma once

#include "engine/Ref.h"

class GameData;
class ServerTable;
class UserData;
struct StoneBuyBonusSetting;

// Returns the bonus stones for the next purchase of a product, 1 to 6.
int bonusStones(const StoneBuyBonusSetting& setting, int product, int earlierPurchases);

// After a purchase of stones, collects the bonus stones and the reward for a first purchase from
// the server, and shows them in the shared popup.
//
// The root layer runs it over any screen. GameData::bonusProduct arms it, and is 0 again once the
// player has closed the last popup: a screen that goes on after a purchase waits for that.
class StoneBuyBonusPopup : public engine::Object
{
public:
    StoneBuyBonusPopup();

    // Call once a frame, after the popup's driver.
    void proc();

private:
    struct Reward
    {
        int kind;   // a define USER_MAIL_DISTRIBUTION_TYPE_…
        int value;  // an id, or the amount of gold
    };

    bool mayBringBonus() const;
    Reward firstReward() const;
    int purchases() const;  // of _product
    void stoneBuyBonusProcBonusCheck();
    void reloadRewards();
    void makeStoneBonusPopup();
    void makeFirstBonusPopup();

    GameData& _game;
    UserData& _user;
    int _product = 0;                     // 1 to 6 while its bonus is collected or shown
    ServerTable* _rewardTable = nullptr;  // holds the first-purchase reward; null: no reload needed
};
