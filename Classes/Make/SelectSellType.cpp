#include "Classes/Make/SelectSellType.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ItemRows.h"

namespace {

constexpr IconButton::Layout kButtonLayout{.iconX = 0.15f};

}  // namespace

void SelectSellType::init()
{
    greet(generalText("Sale"));
    addWayBack(place::kMakeMain);
    addItemKindMenu(*this, kButtonLayout, [this](int kind) {
        _choice.kind = kind;
        chooseScreen(place::kSelectSellItem);
    });
}
