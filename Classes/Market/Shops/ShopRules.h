#pragma once

#include <ctime>
#include <map>
#include <string>
#include <vector>

#include "Classes/MasterData/Goods.h"
#include "GameLibs/GameData/SettlementData.h"

class UserData;

// --- Offers that can be taken a limited number of times

struct OfferTerms
{
    int price = 0;
    int limit = 0;           // times; 0: no limit
    int taken = 0;           // times so far
    bool overflows = false;  // the player can't hold the goods

    bool isSoldOut() const { return limit > 0 && taken >= limit; }
    int remaining() const { return limit > taken ? limit - taken : 0; }
};

enum class Obstacle { None, TooDear, SoldOut, Overflow };

// Returns why a player with `funds` of the offer's currency can't take it; TooDear comes first.
Obstacle findObstacle(const OfferTerms& terms, int funds);

// Returns true if `sets` sets of the goods would pass the player's limit of money or of an item.
bool wouldOverflow(const UserData& user, const Goods& goods, int sets = 1);
// Returns true for a title or a guise that the player has: a second one would be paid for nothing.
bool isOwned(const UserData& user, const Goods& goods);

// --- Packs

// The ids of the packs that the player can buy now, in the order of the list. Of packs with the
// same order, only the one with the highest id is listed.
std::vector<int> listPacks(const std::map<int, AppPackData>& packs, const AppPackTimes& bought,
                           std::time_t now);

// Returns the monster box's level after a pack has added `levels`; never less than `level`.
int raiseBoxLevel(int level, int levels, int highestLevel);

// --- Remaining times, as digits and the general text key of their unit

struct TimeLeft
{
    std::string digits;  // empty for a negative time
    std::string unitKey;

    bool operator==(const TimeLeft&) const = default;
};

// The time left of a pack's sale: hours above one hour, else the minutes within the hour.
TimeLeft createAppPackBuyTimeString(long seconds);
// The time left of the beginner's bonus: hours, minutes or seconds, whichever is the largest that
// isn't 0.
TimeLeft createBeginnerTimeString(long seconds);
