#include "standin/server/Belongings.h"
#include "standin/server/Kinds.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

// The player's table "workshop".
enum Slot : std::size_t {
    kRecipe = 2,  // 0: free, -1: locked
    kEnd,
    kMoreAttack = 5,  // inherited from the weapons that were used up
    kMoreDefence
};
constexpr char kRecipes[] = "master/1";
enum Recipe : std::size_t { kMaterials = 5, kProduct = 7, kProductCount };

constexpr long kMostLuck = 10;  // percent on top of a made weapon's figures

// True for items that the player holds as a count, unlike weapons and guards.
bool isCounted(const Row& item)
{
    const long kind = number(item, item::kKind);
    return kind == item::Material || kind == item::Special;
}

// The game may end a list of ids with a comma.
Row weaponIds(const Call& call, const std::string& field)
{
    Row ids = call.list(field);
    std::erase(ids, "");
    return ids;
}

Row& findSlot(Call& call, const std::string& number)
{
    Row* const found = find(call.player().table("workshop"), kKey, number);
    if (!found) throw Refusal{"PARAM_ERROR", {"no slot " + number}};
    return *found;
}

// Replies all slots; those beyond the workshop's level are locked.
Fields selectSlots(Call& call)
{
    const long level = number(call.charaColumn(chara::kWorkshop));
    for (Row& slot : call.player().table("workshop")) {
        const bool isOpen = number(slot, kKey) <= level;
        if (!isOpen) slot[kRecipe] = "-1";
        if (isOpen && slot[kRecipe] == "-1") slot[kRecipe] = "0";
    }
    return fields("#player/workshop 0 player/workshop")(call);
}

// "2,10001,1450000000,0,0,1": slot, recipe, its end, inherited attack and defence, pieces.
Fields updateSlot(Call& call)
{
    auto values = call.list("param");
    values.resize(6, "0");
    Row& slot = findSlot(call, values[0]);
    slot = {"0", values[0], values[1], values[2], "0", values[3], values[4], values[5]};
    return {};
}

// Shortens the making of an item by an hour, for one stone.
Fields shorten(Call& call)
{
    Row& slot = findSlot(call, call.field("param"));
    Belongings(call).pay({{"REAL_MONEY"}});
    increase(slot, kEnd, -kHourSeconds);
    return {};
}

// Weapons that a recipe needs are chosen by the player; everything else is counted.
Fields consumeMaterials(Call& call)
{
    const Row recipe = find(call.table(kRecipes), call.field("blend_id"));
    if (recipe.empty()) throw Refusal{"PARAM_ERROR", {"no such recipe"}};
    const Table items = call.table(item::kTable);
    std::vector<Goods> price;
    for (const std::string& piece : cut(recipe[kMaterials], '_')) {
        const Row material = cut(piece, ':');
        if (isCounted(find(items, material[0])))
            price.push_back({"ITEM", material[0], number(material, 1)});
    }
    Belongings belongings(call);
    belongings.pay(price);
    const auto weapons = weaponIds(call, "del_weapon_id");
    belongings.removeWeapons(weapons);
    return {price.empty() ? "0" : "1", weapons.empty() ? "0" : "1"};
}

// Hands out the finished product. A weapon gets a random bonus.
Fields takeProduct(Call& call)
{
    Row& slot = findSlot(call, call.field("slot_id"));
    const Row recipe = find(call.table(kRecipes), slot[kRecipe]);
    if (recipe.empty() || number(slot, kEnd) >= call.now)
        throw Refusal{"PARAM_ERROR", {"not done yet"}};
    const Row item = find(call.table(item::kTable), recipe[kProduct]);
    Row figures(4, "0");
    if (isCounted(item)) {
        Belongings(call).add({"ITEM", item[0], number(recipe, kProductCount)});
    } else {
        const long luck = call.below(kMostLuck + 1);
        figures = {std::to_string(number(item, item::kAttack) * luck / 100),
                   std::to_string(number(item, item::kDefence) * luck / 100), slot[kMoreAttack],
                   slot[kMoreDefence]};
        Belongings(call).addWeapon(
            {item[0], item[item::kKind], "0", figures[0], figures[1], "0", figures[2], figures[3]});
    }
    slot = {"0", slot[kKey], "0", "0", "0", "0", "0", "0"};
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
    belongings.removeWeapons(weaponIds(call, "target_id"));
    return {"0", "1"};
}

}  // namespace

Scripts workshopScripts()
{
    return {
        {"/user_item/select.php", fields("#player/items 0 player/items")},
        {"/user_item_effect/select.php", fields("#player/effects 0 player/effects")},
        {"/user_make/select.php", selectSlots},
        {"/user_make/update.php", updateSlot},
        {"/user_make/use_short.php", shorten},
        {"/user_make/consume_material.php", consumeMaterials},
        {"/user_make/get_slot.php", takeProduct},
        {"/user_make/sell_item_delete.php", sellThings},
    };
}

}  // namespace standin
