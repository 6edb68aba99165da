#include "Classes/Make/SelectItem.h"

#include "Classes/Make/MakePages.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ListRows.h"
#include "GameLibs/Pictures/Stars.h"

using namespace engine;

namespace {

constexpr float kNoRecipeTextHeight = 0.75f;  // part of the panel's height
constexpr float kPriceX = 2 / 3.0f;           // part of a row's width

}  // namespace

void SelectItem::init()
{
    const bool isWeapon = _choice.kind == _ItemData::Weapon;
    greet(generalText(isWeapon                           ? "Weapon"
                      : _choice.kind == _ItemData::Guard ? "Guard"
                                                         : "Creation"));
    addWayBack(_choice.category != 0 ? place::kSelectMakeCategory : place::kSelectMakeType);

    _recipes = _user.make.getMakeReleaseList(_choice.kind, _choice.category);
    if (_recipes.empty())
        return addEmptyListPanel(*this, emptyListPlace(), "NoMakableItem", kNoRecipeTextHeight);
    const auto create = [this](std::size_t row) {
        return createRow(_master.blends.find(_recipes[row]));
    };
    _list = add(RowList::create(this, {.count = [this] { return _recipes.size(); },
                                       .create = create,
                                       .chosen = [this](std::size_t row) { selectRecipe(row); },
                                       .align = RowList::Align::Top}));
    scrollTakeOver(_list, isWeapon ? _choice.weaponScroll : _choice.otherScroll);
}

Ref<Node> SelectItem::createRow(const _BlendData& recipe) const
{
    const ItemRow row =
        createItemRow(_master.items.find(recipe.productId), productCountText(recipe.productCount));
    row.stars->setString(createRarityStar(recipe.rarity));
    addRowPrice(row, recipe.price, kPriceX);
    if (!isMakeable(_user, recipe)) listRow::addMask(*row.row);
    return row.row;
}

void SelectItem::selectRecipe(std::size_t row)
{
    if (row == 0) _list->scrollToTop();
    _choice.item = _recipes[row];
    chooseScreen(place::kIndividualItem);
}
