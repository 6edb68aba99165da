#pragma once

#include <functional>

#include "engine/Ref.h"

class UserData;

// Refilling the action points for an item or for stones: the adventure's lists offer it when a
// dungeon costs more than the player has, and the market at any time.

// The price of a refill, and the player's means to pay.
struct HealOffer
{
    int period = -1;      // ActptRecoverSetting::index
    int price = 0;        // in items, or else in stones; 0 while refills are free
    unsigned itemId = 0;  // the first healing item that the player holds; 0: none
    int itemsHeld = 0;    // of all healing items
    bool canPay = false;  // with stones, or with any item

    bool operator==(const HealOffer&) const = default;
};
// Also chooses the period of free refills that holds now. Request and booking keep to it, so call
// this again when the player decides, and repeat the question if the offer has changed.
HealOffer findHealOffer(const UserData& user);

// Opens the shared popup with the offer, and leaves its buttons to the caller. `oldTextKey` names
// the popup text for servers that have no separate text for stones.
void viewHealOffer(const HealOffer& offer, const char* oldTextKey);
// Asks for the refill behind the connecting popup. Points and price are booked when `healed` is
// called. `askAgain` is called instead when the refill is no longer free.
void connectHeal(const engine::Object* screen, const HealOffer& offer,
                 std::function<void()> askAgain, std::function<void()> healed);

// Calls `enter` as soon as the player has `cost` action points: at once, after the server has
// replied with its count, or after a refill. Nothing is called when the player cancels.
void requireActionPoints(const engine::Object* screen, int cost, std::function<void()> enter);
