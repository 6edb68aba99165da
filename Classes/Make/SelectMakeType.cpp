#include "Classes/Make/SelectMakeType.h"

#include "GameLibs/Core/DefineString.h"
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
    const Ref<Sprite> row = createPicture("cellBg.png");
    addLabel(*row, generalText(kRows[index].caption), purpleText(18), middleOf(*row));
    return row;
}

}  // namespace

void SelectMakeType::init()
{
    greet(generalText("Creation"));
    addWayBack(place::kSelectMakeSlot);
    _choice.category = 0;

    const auto select = [this](std::size_t index) {
        if (!takesInput()) return;
        _choice.kind = kRows[index].kind;
        choose(kRows[index].next);
    };
    add(RowList::create(this, {.count = [] { return std::size(kRows); },
                               .create = createRow,
                               .chosen = select,
                               .align = RowList::Align::Top}))
        ->setTouchedScale(1);
}
