#pragma once

#include "engine/Call.h"

class GameData;
class UserData;

// Asks whether the player gives up, under the dungeon's titles, and then asks once more.
void viewRetirePopUp(const UserData& user, int stageNo, engine::Call<> retire);

// The payment for a revival: an item where the player has one, and else stones.
struct RevivalOffer
{
    unsigned itemId = 0;
    int itemsHeld = 0;  // of all kinds
    int price = 0;
};
RevivalOffer findRevivalOffer(const UserData& user, const GameData& game);
// A player who can't pay is offered stones. After that button neither function is called: poll
// CommonPopUp::purchaseResult().
void viewRevivalPopUp(const UserData& user, const RevivalOffer& offer, engine::Call<> revive,
                      engine::Call<> giveUp);
