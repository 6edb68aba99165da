#include "standin/server/Belongings.h"
#include "standin/server/Kinds.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

// Columns of a place in the workshop.
constexpr std::size_t kRecipe = 2;  // 0 free, -1 locked
constexpr std::size_t kEnd = 3;
constexpr std::size_t kMoreAttack = 5;  // handed down by weapons that were used up
constexpr std::size_t kMoreDefence = 6;

constexpr long kMaterial = 1;  // kinds of items
constexpr long kSpecial = 4;

bool isCounted(const Row& item)
{
    return number(item, 3) == kMaterial || number(item, 3) == kSpecial;
}

Row& place(Call& call, const std::string& number)
{
    Row* const found = find(call.player().table("workshop"), 1, number);
    if (!found) throw Refusal{"PARAM_ERROR", {"no place " + number}};
    return *found;
}

// The game expects every place there may ever be. The player has as many as the level says.
Fields selectPlaces(Call& call)
{
    const std::string* const level = call.player().column("user_chara", chara::kWorkshop);
    for (Row& place : call.player().table("workshop")) {
        const bool isOpen = level && number(place, 1) <= number(*level);
        if (!isOpen) place[kRecipe] = "-1";
        if (isOpen && place[kRecipe] == "-1") place[kRecipe] = "0";
    }
    return fields("#player/workshop 0 player/workshop")(call);
}

// "2,10001,1450000000,0,0,1": place, recipe, its end, inherited attack and defence, pieces.
Fields updatePlace(Call& call)
{
    auto wish = call.list("param");
    wish.resize(6, "0");
    Row& mine = place(call, wish[0]);
    mine = {"0", wish[0], wish[1], wish[2], "0", wish[3], wish[4], wish[5]};
    return {};
}

// An hour less in the workshop, for a stone.
Fields shorten(Call& call)
{
    Row& mine = place(call, call.field("param"));
    Belongings(call).pay({{"REAL_MONEY"}});
    set(mine, kEnd, number(mine, kEnd) - 3600);
    return {};
}

// Weapons that a recipe needs are chosen by the player; everything else is counted.
Fields consumeMaterials(Call& call)
{
    const Row recipe = find(call.table("master/1"), call.field("blend_id"));
    if (recipe.empty()) throw Refusal{"PARAM_ERROR", {"no such recipe"}};
    const Table items = call.table("master/6");
    std::vector<Goods> price;
    for (const std::string& piece : cut(recipe[5], '_')) {
        const Row material = cut(piece, ':');
        if (isCounted(find(items, material[0])))
            price.push_back({"ITEM", material[0], number(material, 1)});
    }
    Belongings belongings(call);
    belongings.pay(price);
    const auto weapons = call.list("del_weapon_id");
    belongings.removeWeapons(weapons);
    return {price.empty() ? "0" : "1", weapons.empty() ? "0" : "1"};
}

// Hands out the finished product. No two weapons are quite alike.
Fields takeProduct(Call& call)
{
    Row& mine = place(call, call.field("slot_id"));
    const Row recipe = find(call.table("master/1"), mine[kRecipe]);
    if (recipe.empty() || number(mine, kEnd) >= call.now)
        throw Refusal{"PARAM_ERROR", {"not done yet"}};
    const Row item = find(call.table("master/6"), recipe[7]);
    Row figures(4, "0");
    if (isCounted(item)) {
        Belongings(call).add({"ITEM", item[0], number(recipe, 8)});
    } else {
        const long luck = static_cast<long>(call.random() % 11);  // percent on top
        figures = {std::to_string(number(item, 12) * luck / 100),
                   std::to_string(number(item, 13) * luck / 100), mine[kMoreAttack],
                   mine[kMoreDefence]};
        Belongings(call).addWeapon(
            {item[0], item[3], "0", figures[0], figures[1], "0", figures[2], figures[3]});
    }
    mine = {"0", mine[1], "0", "0", "0", "0", "0", "0"};
    return {"0", join(figures, "@")};
}

// The game adds the sale's proceeds to its own record.
Fields sellThings(Call& call)
{
    const std::string kind = kindName(call.field("type"), call.data);
    Belongings belongings(call);
    if (kind == "ITEM") {
        belongings.pay({{"ITEM", call.field("target_id"), number(call.field("num"))}});
        return {"1", "0"};
    }
    if (kind != "WEAPON") throw Refusal{"PARAM_ERROR", {"not for sale"}};
    belongings.removeWeapons(call.list("target_id"));
    return {"0", "1"};
}

}  // namespace

Scripts workshopScripts()
{
    return {
        {"/user_item/select.php", fields("#player/items 0 player/items")},
        {"/user_item_effect/select.php", fields("#player/effects 0 player/effects")},
        {"/user_make/select.php", selectPlaces},
        {"/user_make/update.php", updatePlace},
        {"/user_make/use_short.php", shorten},
        {"/user_make/consume_material.php", consumeMaterials},
        {"/user_make/get_slot.php", takeProduct},
        {"/user_make/sell_item_delete.php", sellThings},
    };
}

}  // namespace standin
