#include "Classes/Make/SelectSellType.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/ItemRows.h"

void SelectSellType::init()
{
    greet(generalText("Sale"));
    addWayBack(place::kMakeMain);
    addItemKindMenu(*this, [this](int kind) {
        _choice.kind = kind;
        choose(place::kSelectSellItem);
    });
}
