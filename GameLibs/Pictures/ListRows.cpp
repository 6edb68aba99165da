#include "GameLibs/Pictures/ListRows.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr float kNewMarkDrop = 4;
constexpr float kJumpSeconds = 0.5f;
constexpr float kJumpHeight = 3;
constexpr Vec kBoostMargin{5, 4};

}  // namespace

Ref<Sprite> listRow::create(const char* frame, const std::string& name, float nameWidth)
{
    const auto row = createPicture(frame);
    LayoutUtility::fitWidth(*addLabel(*row, name, purpleText(18), middleOf(*row)), nameWidth);
    return row;
}

float listRow::addClearMark(Node& row)
{
    return addPicture(row, "clear.png", placeOn(row, pivot::kTopLeft), pivot::kTopLeft)
        ->size()
        .width;
}

void listRow::addNewMark(Node& row, float clearMarkWidth)
{
    addPicture(row, "new.png", {clearMarkWidth, row.size().height - kNewMarkDrop}, pivot::kTopLeft)
        ->run(repeatForever(jumpBy(kJumpSeconds, {}, kJumpHeight)));
}

void listRow::addAreaBoost(Node& row, BoostIcon::Kind kind, unsigned areaId, float clearMarkWidth)
{
    const Ref<Node> badges = BoostIcon::create(kind, areaId);
    const auto [width, height] = badges->size();
    const float left = clearMarkWidth > 0 ? clearMarkWidth : kBoostMargin.x;
    addAt(row, badges, {left + width / 2, row.size().height - height / 2 - kBoostMargin.y});
}

void listRow::addCost(Node& row, int cost, Vec place)
{
    addLabel(row, generalText("UseActpt") + "：", whiteText(11), place, pivot::kRight);
    addLabel(row, std::to_string(cost), yellowText(11), place, pivot::kLeft);
}

Sprite* listRow::addStageBox(Node& row, const char* picture, unsigned stage, unsigned length,
                             Vec place)
{
    Sprite& box = *addPicture(row, picture, place);
    addLabel(box, std::to_string(stage), yellowText(11), placeOn(box, {0.25f, 0.5f}));
    addLabel(box, "/", yellowText(11), middleOf(box));
    addLabel(box, std::to_string(length), yellowText(11), placeOn(box, {0.75f, 0.5f}));
    return &box;
}

void listRow::addMask(Node& row)
{
    addPicture(row, "cellMask.png", middleOf(row));
}
