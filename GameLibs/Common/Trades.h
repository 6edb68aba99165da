#pragma once

#include "engine/Call.h"
#include "engine/Sprite.h"

// The pieces that the market's shops and trades share with the trade of a ranking event.

// The server's code for an offer that has ended since its list was loaded.
inline constexpr char kOfferEnded[] = "SERVER_RETURN_CODE_EVENT_TRADE_ITEM_DATE_ERROR";
// Tells the player that an offer has ended. `renew` has to renew the list, as the text promises.
void viewSaleEnded(engine::Call<> renew);

// A row with a reward's icon, which may be null, at its left edge. The name stands `nameShift`
// points to the right of the middle.
engine::Ref<engine::Sprite> createTradeRow(const engine::Ref<engine::Sprite>& icon,
                                           const engine::Ref<engine::Node>& name,
                                           float nameShift = 0);
// Darkens a finished row, and its icon once more.
void maskTradeRow(engine::Sprite& row, const engine::Ref<engine::Sprite>& icon);
