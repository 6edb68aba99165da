#include <algorithm>
#include <utility>

#include "standin/server/Belongings.h"
#include "standin/server/Kinds.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

using namespace ownMonster;

// The rarities, from 1, as the names of defines have them.
const Row kRarities{"", "NORMAL", "RARE", "HIGH_RARE", "SUPER_RARE", "ULTRA_RARE", "LEGEND"};

long byRarity(const Call& call, const std::string& start, long rarity, const std::string& end)
{
    const std::string name = text(kRarities, static_cast<std::size_t>(rarity));
    return name.empty() ? 0 : number(call.data.define(start + name + end));
}

// Turns a monster into another kind: it loses its plus value, and levels above that kind's last.
void become(Row& monster, const Row& kind)
{
    monster[kKind] = kind[0];
    monster[kPlus] = "0";
    if (number(monster, kLevel) >= number(kind, monsterKind::kLastLevel)) {
        monster[kLevel] = kind[monsterKind::kLastLevel];
        monster[kExperience] = "0";
    }
}

Fields evolve(Call& call)
{
    enum : std::size_t { kFrom = 1, kTo, kFirstMaterial, kGold = 8, kIsTimed, kOpenFrom };
    Belongings belongings(call);
    Row& monster = belongings.monster(call.field("base_id"));
    const Row recipe = find(call.table("master/13"), call.field("evol_id"));
    if (recipe.empty() || recipe[kFrom] != monster[kKind])
        throw Refusal{"PARAM_ERROR", {"not for this monster"}};
    if (number(recipe, kIsTimed) && !isWithinDates(recipe, kOpenFrom, call.now)) return {"expired"};
    const Row kind = find(call.table(monsterKind::kTable), recipe[kTo]);
    if (kind.empty()) throw Refusal{"PARAM_ERROR", {"no monster " + recipe[kTo]}};

    std::vector<Goods> price{{"GAME_MONEY", "0", number(recipe, kGold)}};
    for (std::size_t i = kFirstMaterial; i < kGold; ++i) {
        const Row material = cut(recipe[i], ':');
        if (number(material, 0)) price.push_back({"ITEM", material[0], number(material, 1)});
    }
    belongings.pay(price);
    become(monster, kind);
    belongings.see("monsters", recipe[kTo]);
    return {};
}

// Each material raises the base's plus value. At the limit the base becomes the kind with the next
// id, if there is one.
Fields fuse(Call& call)
{
    Belongings belongings(call);
    const auto materials = call.list("compose_ids");
    const Row base = belongings.monster(call.field("base_id"));
    long gain = 0;
    for (const std::string& material : materials) {
        if (material == base[kKey]) throw Refusal{"PARAM_ERROR", {"fused with itself"}};
        gain += 1 + number(belongings.monster(material), kPlus);
    }
    const Table kinds = call.table(monsterKind::kTable);
    const Row kind = find(kinds, base[kKind]);
    const Row next = find(kinds, std::to_string(number(kind, 0) + 1));
    const long rarity = number(kind, monsterKind::kRarity);
    const bool canRise = rarity < monsterKind::kUltraRare;
    const long plus = number(base, kPlus) + gain;
    const long cost = canRise ? byRarity(call, "COMPOSE_", rarity, "_BASE_COST") : 0;
    belongings.pay({{"GAME_MONEY", "0", cost * plus}});
    belongings.removeMonsters(materials);

    Row& monster = belongings.monster(base[kKey]);
    const long limit =
        byRarity(call, "USER_MONSTER_", std::min(rarity, monsterKind::kUltraRare), "_PLUS_MAX");
    if (canRise && !next.empty() && plus >= limit) {
        become(monster, next);
        belongings.see("monsters", next[0]);
    } else {
        set(monster, kPlus, std::min(plus, canRise && next.empty() ? limit - 1 : limit));
    }
    return {};
}

Fields sell(Call& call)
{
    Belongings belongings(call);
    const Table kinds = call.table(monsterKind::kTable);
    long gold = 0;
    long souls = 0;
    for (const std::string& id : call.list("ids")) {
        const Row& monster = belongings.monster(id);
        const long rarity = number(find(kinds, monster[kKind]), monsterKind::kRarity);
        // In single precision, as the game computes it.
        const float square = static_cast<float>(rarity * rarity);
        gold += static_cast<long>(square * 100 *
                                      (static_cast<float>(number(monster, kLevel)) / 5.0f + 1) +
                                  static_cast<float>(number(monster, kPlus)) * 36 * square);
        souls += byRarity(call, "SOUL_", rarity, "_RATE");
    }
    belongings.removeMonsters(call.list("ids"));
    belongings.add({"GAME_MONEY", "0", gold});
    belongings.add({"SOUL", "0", souls});
    return {};
}

bool hasFreeSkillChange(Call& call)
{
    enum : std::size_t { kFrom = 1, kFreeChanges = 3 };
    const long used = number(call.dataColumn(userData::kFreeSkillChangesUsed));
    return std::ranges::any_of(call.table("settings/14"), [&](const Row& period) {
        return used < number(period, kFreeChanges) && isWithinDates(period, kFrom, call.now);
    });
}

// Draws another skill among those that collectable monsters are born with.
Fields changeSkill(Call& call)
{
    Belongings belongings(call);
    Row& monster = belongings.monster(call.field("id"));
    if (number(call.field("use_stone"))) {
        belongings.pay({{"REAL_MONEY"}});
    } else {
        if (!hasFreeSkillChange(call)) throw Refusal{"PARAM_ERROR", {"no free change"}};
        increase(call.dataColumn(userData::kFreeSkillChangesUsed));
    }
    std::vector<std::string> skills;
    for (const Row& kind : call.table(monsterKind::kTable)) {
        const std::string skill = text(kind, monsterKind::kSkill);
        const bool isCollectable = number(kind, monsterKind::kRole) == monsterKind::kCollectable;
        if (isCollectable && number(skill) && skill != monster[kSkill]) skills.push_back(skill);
    }
    monster[kSkill] = call.pickOne(skills);
    return {monster[kKey], monster[kSkill]};
}

// A monster may look like any of its group that the player has met. Replies the stones spent: none
// for the style that it has, which the game asks for again only after a lost reply.
Fields changeStyle(Call& call)
{
    Belongings belongings(call);
    Row& monster = belongings.monster(call.field("unique_id"));
    const std::string style = call.field("style_id");
    const Table kinds = call.table(monsterKind::kTable);
    if (text(find(kinds, style), monsterKind::kGroup) !=
            text(find(kinds, monster[kKind]), monsterKind::kGroup) ||
        find(call.table("player/monsters_seen"), style).empty())
        throw Refusal{"PARAM_ERROR", {"not a style of this monster"}};
    if (std::exchange(monster[kStyle], style) == style) return {"0"};
    std::string& left = call.dataColumn(userData::kStyleChangesLeft);
    if (number(left) > 0) {
        increase(left, -1);
        return {"0"};
    }
    belongings.pay({{"REAL_MONEY"}});
    return {"1"};
}

Fields markFavorite(Call& call)
{
    Row& monster = Belongings(call).monster(call.field("unique_id"));
    monster[kFavorite] = call.field("favorite") == "1" ? "1" : "0";
    return {"1", monster[kKey] + "@" + monster[kFavorite]};
}

// "4,6:11,7:12": monster 4 takes weapon 11 and guard 12.
Fields equip(Call& call)
{
    Belongings belongings(call);
    for (const auto& changes : call.lists("param")) {
        Row& monster = belongings.monster(changes[0]);
        for (std::size_t i = 1; i < changes.size(); ++i) {
            const Row change = cut(changes[i], ':');
            const std::string weapon = text(change, 1);
            if (number(weapon)) {
                belongings.weapon(weapon);
                belongings.unequip(weapon);
            }
            monster[change[0] == "6" ? kWeapon : kGuard] = weapon;
        }
    }
    return {};
}

Fields unequipAll(Call& call)
{
    for (Row& monster : call.player().table("monsters")) {
        monster[kWeapon] = monster[kGuard] = "0";
    }
    return {};
}

// A record has the kind, level, experience, plus value and skill.
Fields insertMonsters(Call& call)
{
    for (const Row& monster : call.lists("param")) {
        Belongings(call).addMonster(monster);
    }
    return {};
}

Fields deleteMonsters(Call& call)
{
    Belongings(call).removeMonsters(call.list("ids"));
    return {};
}

// A record has the item, its kind, attack and defence, and both again as bonuses.
Fields insertWeapons(Call& call)
{
    for (const Row& weapon : call.lists("param")) {
        Belongings(call).addWeapon({weapon[0], text(weapon, 1), "0", text(weapon, 2),
                                    text(weapon, 3), "0", text(weapon, 4), text(weapon, 5)});
    }
    return {};
}

Fields deleteWeapons(Call& call)
{
    Belongings(call).removeWeapons(call.list("ids"));
    return {};
}

Fields refineWeapon(Call& call)
{
    for (const auto& weapon : call.lists("param")) {
        Belongings(call).weapon(weapon[0]).at(ownWeapon::kPlus) = weapon.at(1);
    }
    return {};
}

// Replies the chosen party, the 20 main slots of the five parties, and their 20 sub slots.
Fields selectParties(Call& call)
{
    const Table slots = call.table("player/parties");
    Fields reply{std::to_string(slots.size()), "0", call.charaColumn(chara::kParty)};
    for (const std::size_t row : {partySlot::kMain, partySlot::kSub}) {
        if (row == partySlot::kSub) reply.push_back(std::to_string(slots.size()));
        for (const Row& slot : slots) {
            reply.push_back("0@" + slot[0] + "@" + slot.at(row));
        }
    }
    return reply;
}

void setSlot(Call& call, const std::string& slot, std::size_t row, const std::string& monster)
{
    Row* const found = find(call.player().table("parties"), 0, slot);
    if (!found) throw Refusal{"PARAM_ERROR", {"no slot " + slot}};
    if (number(monster)) Belongings(call).monster(monster);
    found->at(row) = monster;
}

Fields updateParties(Call& call)
{
    for (const auto& slot : call.lists("param")) {
        setSlot(call, slot[0], partySlot::kMain, slot.at(1));
    }
    for (const auto& slot : call.lists("paramSub")) {
        setSlot(call, slot[0], partySlot::kSub, slot.at(1));
    }
    return {};
}

// Replaces a whole party: the open slots that the request doesn't name become empty.
Fields updateParty(Call& call)
{
    const long party = number(call.field("party"));
    for (Row& slot : call.player().table("parties")) {
        if ((number(slot, partySlot::kNumber) - 1) / partySlot::kPerParty != party) continue;
        for (std::string* const monster : {&slot[partySlot::kMain], &slot[partySlot::kSub]}) {
            if (*monster != "-1") *monster = "0";
        }
    }
    for (const std::string sub : {"", "sub_"}) {
        const auto slots = call.list(sub + "slot_ids");
        const auto monsters = call.list(sub + "monster_ids");
        for (std::size_t i = 0; i < slots.size(); ++i) {
            setSlot(call, slots[i], sub.empty() ? partySlot::kMain : partySlot::kSub,
                    text(monsters, i));
        }
    }
    return {};
}

}  // namespace

Scripts monsterScripts()
{
    return {
        {"/user_monster/evol.php", evolve},
        {"/user_monster/compose.php", fuse},
        {"/user_monster/sell.php", sell},
        {"/user_monster/special_skill_change.php", changeSkill},
        {"/user_monster/style_change.php", changeStyle},
        {"/user_monster/favorite.php", markFavorite},
        {"/user_monster/update.php", equip},
        {"/user_monster/remove_all_equipment.php", unequipAll},
        {"/user_monster/insert.php", insertMonsters},
        {"/user_monster/delete.php", deleteMonsters},
        {"/user_monster_get_log/select.php",
         fields("#player/monsters_seen 0 player/monsters_seen")},

        {"/user_weapon/update.php", refineWeapon},
        {"/user_weapon/insert.php", insertWeapons},
        {"/user_weapon/delete.php", deleteWeapons},
        {"/user_weapon_get_log/select.php", fields("#player/weapons_seen 0 player/weapons_seen")},

        {"/user_party/select.php", selectParties},
        {"/user_party/update.php", updateParties},
        {"/user_party/update_select_party.php", updateParty},
    };
}

}  // namespace standin
