#include "Classes/Make/SelectMakeCategory.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Widgets/IconButton.h"

using namespace engine;

namespace {

constexpr int kCategories = 5;
constexpr Vec kButtonLift{0, 9};  // above the buttons of other menus

}  // namespace

void SelectMakeCategory::init()
{
    greet(generalText("Weapon"));
    addWayBack(place::kSelectMakeType);

    Menu* const menu = add(make<Menu>());
    for (int category = 1; category <= kCategories; ++category) {
        const std::string key = "WeaponCate" + std::to_string(category);
        addIconButton(*menu, {generalText(key), "iconMake" + key + ".png"},
                      iconButtonPlace(static_cast<std::size_t>(category - 1)) + kButtonLift,
                      {this, [this, category] { selectCateUtility(category); }});
    }
}

void SelectMakeCategory::selectCateUtility(int category)
{
    _choice.kind = _ItemData::Weapon;
    _choice.category = category;
    chooseScreen(place::kSelectItem);
}
