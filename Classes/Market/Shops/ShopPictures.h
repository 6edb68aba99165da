#pragma once

#include <string>

#include "GameLibs/Widgets/ExLabel.h"
#include "engine/Call.h"
#include "engine/Sprite.h"

// The rows, prices and heaps that the market's shops share.

// A heap of gold or of stones that grows with the amount.
engine::Ref<engine::Sprite> createGoldImage(int amount);
engine::Ref<engine::Sprite> createStoneImage(int amount);

// A row of a list: the goods' picture, which may be null, and their name.
engine::Ref<engine::Sprite> createShopRow(const engine::Ref<engine::Sprite>& picture,
                                          const std::string& name);

// Adds a currency's picture, "×" and the price, which ends at `right`.
void addPrice(engine::Node& parent, const std::string& currencyPicture, int price,
              engine::Vec right);

// A line of a popup, "所持ゴールド:" and "1,200", whose colon stands at `colon`.
void addFigureLine(engine::Node& parent, const char* captionKey, const std::string& figure,
                   engine::Vec colon);

// Like showNotice(), but its button sounds like a press.
void showShopNotice(const std::string& text, engine::Call<> closed = {});
