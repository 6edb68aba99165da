#include <algorithm>

#include "standin/server/Belongings.h"
#include "standin/server/Kinds.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

// Columns of an owned monster.
constexpr std::size_t kMonster = 2;
constexpr std::size_t kLevel = 3;
constexpr std::size_t kExperience = 4;
constexpr std::size_t kPlus = 5;
constexpr std::size_t kSkill = 6;
constexpr std::size_t kWeapon = 7;  // its guard follows
constexpr std::size_t kStyle = 10;
constexpr std::size_t kFavorite = 11;

// Columns of "user_data".
constexpr const char* kStyleChangesLeft = "24";
constexpr const char* kFreeSkillChangesUsed = "25";

// The names in defines that go by rarity, from 1 on.
const Row kRarities{"", "NORMAL", "RARE", "HIGH_RARE", "SUPER_RARE", "ULTRA_RARE", "LEGEND"};

long byRarity(const Call& call, const std::string& start, long rarity, const std::string& end)
{
    const std::string name = text(kRarities, static_cast<std::size_t>(rarity));
    return name.empty() ? 0 : number(call.data.define(start + name + end));
}

// The values of the fields "param0", "param1" and so on.
std::vector<std::vector<std::string>> parameters(const Call& call, const std::string& name)
{
    std::vector<std::vector<std::string>> all;
    while (!call.list(name + std::to_string(all.size())).empty()) {
        all.push_back(call.list(name + std::to_string(all.size())));
    }
    return all;
}

// A new shape starts without its fusions, and may grow less far.
void become(Row& monster, const Row& kind)
{
    monster[kMonster] = kind[0];
    monster[kPlus] = "0";
    if (number(monster, kLevel) >= number(kind, 14)) {
        monster[kLevel] = kind[14];
        monster[kExperience] = "0";
    }
}

Fields evolve(Call& call)
{
    Belongings belongings(call);
    Row& monster = belongings.monster(call.field("base_id"));
    const Row recipe = find(call.table("master/13"), call.field("evol_id"));
    if (recipe.empty() || recipe[1] != monster[kMonster])
        throw Refusal{"PARAM_ERROR", {"not for this monster"}};
    if (number(recipe, 9) && (call.now < readDate(recipe[10]) || readDate(recipe[11]) < call.now))
        return {"expired"};

    std::vector<Goods> price{{"GAME_MONEY", "0", number(recipe, 8)}};
    for (std::size_t i = 3; i < 8; ++i) {
        const Row material = cut(recipe[i], ':');
        if (number(material, 0)) price.push_back({"ITEM", material[0], number(material, 1)});
    }
    belongings.pay(price);
    become(monster, find(call.table("master/2"), recipe[2]));
    belongings.see("monsters", recipe[2]);
    return {};
}

// A monster grows by what is fused into it. At the limit it takes its next shape, if it has one.
Fields fuse(Call& call)
{
    Belongings belongings(call);
    const auto others = call.list("compose_ids");
    const Row base = belongings.monster(call.field("base_id"));
    long gain = 0;
    for (const std::string& other : others) {
        if (other == base[1]) throw Refusal{"PARAM_ERROR", {"fused with itself"}};
        gain += 1 + number(belongings.monster(other), kPlus);
    }
    const Table kinds = call.table("master/2");
    const Row kind = find(kinds, base[kMonster]);
    const Row next = find(kinds, std::to_string(number(kind, 0) + 1));
    const long rarity = number(kind, 8);
    const long plus = number(base, kPlus) + gain;
    const long cost = rarity < 5 ? byRarity(call, "COMPOSE_", rarity, "_BASE_COST") : 0;
    belongings.pay({{"GAME_MONEY", "0", cost * plus}});
    belongings.removeMonsters(others);

    Row& monster = belongings.monster(base[1]);
    const long limit = byRarity(call, "USER_MONSTER_", std::min(rarity, 5L), "_PLUS_MAX");
    if (rarity < 5 && !next.empty() && plus >= limit) {
        become(monster, next);
        belongings.see("monsters", next[0]);
    } else {
        set(monster, kPlus, std::min(plus, rarity < 5 && next.empty() ? limit - 1 : limit));
    }
    return {};
}

Fields sell(Call& call)
{
    Belongings belongings(call);
    const Table kinds = call.table("master/2");
    long gold = 0;
    long souls = 0;
    for (const std::string& id : call.list("ids")) {
        const Row& monster = belongings.monster(id);
        const long rarity = number(find(kinds, monster[kMonster]), 8);
        // As the game reckons it: in singles.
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
    const long used = number(call.player().value("user_data", kFreeSkillChangesUsed));
    return std::ranges::any_of(call.table("settings/14"), [&](const Row& period) {
        return used < number(period, 3) && readDate(period[1]) <= call.now &&
               call.now <= readDate(period[2]);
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
        std::string& used = call.player().value("user_data", kFreeSkillChangesUsed);
        used = std::to_string(number(used) + 1);
    }
    std::vector<std::string> skills;
    for (const Row& kind : call.table("master/2")) {
        if (number(kind, 5) == 2 && number(kind, 7) && kind[7] != monster[kSkill])
            skills.push_back(kind[7]);
    }
    if (skills.empty()) throw Refusal{"PARAM_ERROR", {"no other skill"}};
    monster[kSkill] = skills[call.random() % skills.size()];
    return {monster[1], monster[kSkill]};
}

// A monster may look like any of its group that the player has met. Replies the stones spent.
Fields changeStyle(Call& call)
{
    Belongings belongings(call);
    Row& monster = belongings.monster(call.field("unique_id"));
    const std::string style = call.field("style_id");
    const Table kinds = call.table("master/2");
    if (text(find(kinds, style), 2) != text(find(kinds, monster[kMonster]), 2) ||
        find(call.table("player/monsters_seen"), style).empty())
        throw Refusal{"PARAM_ERROR", {"not a style of this monster"}};
    monster[kStyle] = style;
    std::string& left = call.player().value("user_data", kStyleChangesLeft);
    if (number(left) > 0) {
        left = std::to_string(number(left) - 1);
        return {"0"};
    }
    belongings.pay({{"REAL_MONEY"}});
    return {"1"};
}

Fields removeMonsters(Call& call)
{
    Belongings(call).removeMonsters(call.list("ids"));
    return {};
}

Fields markFavorite(Call& call)
{
    Row& monster = Belongings(call).monster(call.field("unique_id"));
    monster[kFavorite] = call.field("favorite") == "1" ? "1" : "0";
    return {"1", monster[1] + "@" + monster[kFavorite]};
}

// "4,6:11,7:12": monster 4 takes weapon 11 and guard 12.
Fields equip(Call& call)
{
    Belongings belongings(call);
    for (const auto& wishes : parameters(call, "param")) {
        Row& monster = belongings.monster(wishes[0]);
        for (std::size_t i = 1; i < wishes.size(); ++i) {
            const Row wish = cut(wishes[i], ':');
            const std::string weapon = text(wish, 1);
            if (number(weapon)) {
                belongings.weapon(weapon);
                belongings.unequip(weapon);
            }
            monster[wish[0] == "6" ? kWeapon : kWeapon + 1] = weapon;
        }
    }
    return {};
}

Fields unequipAll(Call& call)
{
    for (Row& monster : call.player().table("monsters")) {
        monster[kWeapon] = monster[kWeapon + 1] = "0";
    }
    return {};
}

Fields insertMonsters(Call& call)
{
    for (const auto& monster : parameters(call, "param")) {
        Belongings(call).addMonster(monster);
    }
    return {};
}

// "10001,2,5,0,3,0": item, kind, attack, defence, and two that refining leaves alone.
Fields insertWeapons(Call& call)
{
    for (auto weapon : parameters(call, "param")) {
        weapon.resize(6, "0");
        weapon.insert(weapon.begin() + 2, "0");  // not refined yet
        weapon.insert(weapon.begin() + 5, "0");
        Belongings(call).addWeapon(weapon);
    }
    return {};
}

Fields refineWeapon(Call& call)
{
    for (const auto& weapon : parameters(call, "param")) {
        Belongings(call).weapon(weapon[0]).at(4) = weapon.at(1);
    }
    return {};
}

Fields removeWeapons(Call& call)
{
    Belongings(call).removeWeapons(call.list("ids"));
    return {};
}

// Twenty places of four, five parties in a row; and again for their second rows.
Fields selectParties(Call& call)
{
    const Table slots = call.table("player/parties");
    const std::string* const chosen = call.player().column("user_chara", chara::kParty);
    Fields answer{std::to_string(slots.size()), "0", chosen ? *chosen : "0"};
    for (const std::size_t row : {1, 2}) {
        if (row == 2) answer.push_back(std::to_string(slots.size()));
        for (const Row& slot : slots) {
            answer.push_back("0@" + slot[0] + "@" + slot.at(row));
        }
    }
    return answer;
}

void setSlot(Call& call, const std::string& slot, std::size_t row, const std::string& monster)
{
    Row* const found = find(call.player().table("parties"), 0, slot);
    if (!found) throw Refusal{"PARAM_ERROR", {"no place " + slot}};
    if (number(monster)) Belongings(call).monster(monster);
    found->at(row) = monster;
}

Fields updateParties(Call& call)
{
    for (const auto& slot : parameters(call, "param")) {
        setSlot(call, slot[0], 1, slot.at(1));
    }
    for (const auto& slot : parameters(call, "paramSub")) {
        setSlot(call, slot[0], 2, slot.at(1));
    }
    return {};
}

// The whole party that sets out: places that aren't named are empty.
Fields updateParty(Call& call)
{
    const long party = number(call.field("party"));
    for (Row& slot : call.player().table("parties")) {
        if ((number(slot, 0) - 1) / 4 != party) continue;
        for (std::string* const monster : {&slot[1], &slot[2]}) {
            if (*monster != "-1") *monster = "0";
        }
    }
    for (const std::string sub : {"", "sub_"}) {
        const auto slots = call.list(sub + "slot_ids");
        const auto monsters = call.list(sub + "monster_ids");
        for (std::size_t i = 0; i < slots.size(); ++i) {
            setSlot(call, slots[i], sub.empty() ? 1 : 2, text(monsters, i));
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
        {"/user_monster/delete.php", removeMonsters},
        {"/user_monster/favorite.php", markFavorite},
        {"/user_monster/update.php", equip},
        {"/user_monster/remove_all_equipment.php", unequipAll},
        {"/user_monster/insert.php", insertMonsters},
        {"/user_monster_get_log/select.php",
         fields("#player/monsters_seen 0 player/monsters_seen")},

        {"/user_weapon/insert.php", insertWeapons},
        {"/user_weapon/update.php", refineWeapon},
        {"/user_weapon/delete.php", removeWeapons},
        {"/user_weapon_get_log/select.php", fields("#player/weapons_seen 0 player/weapons_seen")},

        {"/user_party/select.php", selectParties},
        {"/user_party/update.php", updateParties},
        {"/user_party/update_select_party.php", updateParty},
    };
}

}  // namespace standin
