#pragma once

#include <cstdint>
#include <string>

#include "Classes/MasterData/ItemData.h"
#include "GameLibs/Pictures/Stats.h"
#include "GameLibs/Widgets/ScreenTools.h"

// The pictures and labels of items. A record that the table lacks
// gives an empty frame and empty texts.

// The item's icon, in the frame of its rarity.
engine::Ref<engine::Sprite> createItemIcon(const _ItemData& item);
// The picture alone.
engine::Ref<engine::Sprite> createItemImage(const _ItemData& item);
// The icon of the item that is collected in a ranking event.
engine::Ref<engine::Sprite> createRankingEventItemIcon(unsigned rankingId);
// A switch that begins as off; null for an item without "On" and "Off" pictures.
engine::Ref<engine::MenuItem> createItemOnOffButton(const _ItemData& item, engine::Call<> press);

engine::Ref<ExLabel> createItemNameLabel(const _ItemData& item);
// "+ 12"; "" for 0.
std::string createPlusNumStr(int plus);
// "1,234個"; "" below 0.
std::string createNumStr(std::int64_t count);

// Lists all tribes in a line, with the `anchor` of the first name at `place`; tribes that can't
// carry the item are dimmed.
void createTribeLimit(engine::Node& panel, const _ItemData& item, engine::Vec place,
                      const TextStyle& style = purpleText(11), engine::Vec anchor = pivot::kLeft);

enum class Rarity { Shown, Hidden };
// Adds lines from `place` downwards, `spacing` points apart: rarity, attack, defence and gauge. A
// material has only its rarity.
Stats createItemDetail(engine::Node& panel, engine::Vec place, const _ItemData& item, int attack,
                       int defence, float spacing, Rarity rarity = Rarity::Shown);
