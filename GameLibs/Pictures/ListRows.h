#pragma once

#include <string>

#include "GameLibs/Pictures/BoostIcon.h"
#include "engine/Sprite.h"

// The full-width rows of lists: a frame with a name, and the marks on it.
namespace listRow {

inline constexpr char kEventFrame[] = "cellBg8.png";

inline constexpr float kNameWidthWithStages = 180;  // leaves room for addStageBox()

// The name is scaled down to `nameWidth` points; by default that leaves room for the marks.
engine::Ref<engine::Sprite> create(const char* frame, const std::string& name,
                                   float nameWidth = 200);

// In the upper left corner. The new mark stands behind the clear mark, whose width is returned.
float addClearMark(engine::Node& row);
void addNewMark(engine::Node& row, float clearMarkWidth = 0);
// The badges of an area's campaigns, behind a clear mark of that width.
void addAreaBoost(engine::Node& row, BoostIcon::Kind kind, unsigned areaId, float clearMarkWidth);

// "行動値：12". `place` lies between caption and number.
void addCost(engine::Node& row, int cost, engine::Vec place);
// "2 / 3" on a box.
engine::Sprite* addStageBox(engine::Node& row, const char* picture, unsigned stage, unsigned length,
                            engine::Vec place);
// Greys the row.
void addMask(engine::Node& row);

}  // namespace listRow
