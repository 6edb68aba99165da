#include "Classes/Make/SelectMakeType.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ListRows.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr struct
{
    const char* caption;
    int kind;
    Place next;
} kRows[] = {{"Weapon", _ItemData::Weapon, place::kSelectMakeCategory},
             {"Guard", _ItemData::Guard, place::kSelectItem},
             {"Material", _ItemData::Material, place::kSelectItem},
             {"SpecialEquipment", _ItemData::SpecialItem, place::kSelectItem}};

Ref<Node> createRow(std::size_t index)
{
    return listRow::create(picture::kRow, generalText(kRows[index].caption));
}

}  // namespace

void SelectMakeType::init()
{
    greet(generalText("Creation"));
    addWayBack(place::kSelectMakeSlot);
    _choice.category = 0;

    const auto select = [this](std::size_t index) {
        _choice.kind = kRows[index].kind;
        chooseScreen(kRows[index].next);
    };
    add(RowList::create(this, {.count = [] { return std::size(kRows); },
                               .create = createRow,
                               .chosen = select,
                               .align = RowList::Align::Top}))
        ->setTouchedScale(1);
}
