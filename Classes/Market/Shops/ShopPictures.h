#pragma once

#include <string>

#include "engine/Sprite.h"

// The rows, prices and heaps that the market's shops share.

// A heap of gold or of stones that grows with the amount.
engine::Ref<engine::Sprite> createGoldImage(int amount);
engine::Ref<engine::Sprite> createStoneImage(int amount);

// Adds the goods' picture, which may be null, and their name to a list's row. `right` is where the
// next thing in the row begins, in points.
void addGoods(engine::Node& row, const engine::Ref<engine::Sprite>& picture,
              const std::string& name, float right);

// Adds a currency's picture, "×" and the price, which ends at `right`. Returns the picture's left
// edge.
float addPrice(engine::Node& parent, const std::string& currencyPicture, int price,
               engine::Vec right);

// Adds "所持ゴールド: 1,200". The caption is a general text, and its colon ends at `colon`.
void addAmountLine(engine::Node& parent, const char* captionKey, const std::string& figure,
                   engine::Vec colon);
