#include "standin/server/Belongings.h"

#include <algorithm>

namespace standin {

namespace {

const std::string kKindPrefix = "USER_MAIL_DISTRIBUTION_TYPE_";
const std::string kStones = "REAL_MONEY";

// The column of "user_data" that holds a kind of money. Given stones are free ones; paid ones have
// a column of their own and are spent last.
struct Purse
{
    const char* kind;
    const char* column;
    const char* limit;  // a define; "" for none
};
constexpr Purse kPurses[] = {
    {"GAME_MONEY", userData::kGold, "USER_DATA_GAME_MONEY_MAX"},
    {"REAL_MONEY", userData::kFreeStones, ""},
    {"LOGIN_MEDAL", userData::kMedals, "USER_DATA_LOGIN_MEDAL_MAX"},
    {"SOUL", userData::kSouls, "USER_DATA_SOUL_MAX"},
};
constexpr std::size_t kHeld = 2;  // the count in a row of the player's items

const Purse* purse(const std::string& kind)
{
    const auto found = std::find_if(std::begin(kPurses), std::end(kPurses),
                                    [&](const Purse& purse) { return purse.kind == kind; });
    return found == std::end(kPurses) ? nullptr : found;
}

constexpr const char* kOtherKinds[] = {"WEAPON", "ITEM", "MONSTER", "TITLE", "AVATAR"};

}  // namespace

std::string kindNumber(const std::string& name, const Data& data)
{
    return data.define(kKindPrefix + name);
}

bool isMoney(const std::string& kind)
{
    return purse(kind) != nullptr;
}

std::string kindName(const std::string& number, const Data& data)
{
    for (const Purse& purse : kPurses) {
        if (kindNumber(purse.kind, data) == number) return purse.kind;
    }
    for (const std::string kind : kOtherKinds) {
        if (kindNumber(kind, data) == number) return kind;
    }
    return "";
}

std::vector<Goods> readGoods(const std::string& column, const Data& data)
{
    std::vector<Goods> goods;
    for (const std::string& piece : cut(column, '_')) {
        const Row parts = cut(piece, ':');
        const std::string kind = kindName(parts[0], data);
        if (kind.empty()) continue;
        if (purse(kind))
            goods.push_back({kind, "0", number(parts, 1)});
        else
            goods.push_back({kind, text(parts, 1), std::max(number(parts, 2), 1L)});
    }
    return goods;
}

Row& Belongings::own(const std::string& table, const std::string& number)
{
    Row* const found = find(_player.table(table), kKey, number);
    if (!found) throw Refusal{"PARAM_ERROR", {"no " + number + " in " + table}};
    return *found;
}

std::vector<Row*> Belongings::party(std::size_t row)
{
    const long chosen = number(_call.charaColumn(chara::kParty));
    std::vector<Row*> members;
    for (const Row& slot : _player.table("parties")) {
        if ((number(slot, partySlot::kNumber) - 1) / partySlot::kPerParty != chosen) continue;
        if (Row* const monster = find(_player.table("monsters"), kKey, text(slot, row)))
            members.push_back(monster);
    }
    return members;
}

long Belongings::count(const std::string& kind, const std::string& id)
{
    if (const Purse* const money = purse(kind)) {
        const long paid = kind == kStones ? number(_call.dataColumn(userData::kPaidStones)) : 0;
        return number(_call.dataColumn(money->column)) + paid;
    }
    const Row* const held = find(_player.table("items"), kKey, id);
    return held ? number(*held, kHeld) : 0;
}

bool Belongings::isFull(const Goods& goods)
{
    return goods.kind == "ITEM" &&
           count("ITEM", goods.id) + goods.amount > number(_call.data.define("USER_ITEM_NUM_MAX"));
}

void Belongings::addMoney(const std::string& kind, long amount)
{
    const Purse& money = *purse(kind);
    std::string& value = _call.dataColumn(money.column);
    long sum = number(value) + amount;
    if (sum < 0 && kind == kStones) {
        increase(_call.dataColumn(userData::kPaidStones), sum);
        sum = 0;
    }
    if (*money.limit) sum = std::min(sum, number(_call.data.define(money.limit)));
    value = std::to_string(sum);
}

void Belongings::addItem(const std::string& id, long amount)
{
    Row& held = findOrAdd(_player.table("items"), kKey, {"0", id, "0"});
    const long most = number(_call.data.define("USER_ITEM_NUM_MAX"));
    set(held, kHeld, std::clamp(number(held, kHeld) + amount, 0L, most));
}

void Belongings::see(const std::string& list, const std::string& id)
{
    findOrAdd(_player.table(list + "_seen"), 0, {id});
}

// The game shows a mail's gift as a picture, so the text has to say how much money it is.
void Belongings::send(const std::string& headline, const std::string& text, const Goods& goods)
{
    Table& mails = _player.table("mails");  // the newest first
    const std::string amount = std::to_string(goods.amount);
    std::string sum;
    if (goods.kind == "GAME_MONEY") sum = "#n#n" + amount + "ゴールド";
    if (goods.kind == "REAL_MONEY") sum = "#n#n魔王石 " + amount + "個";
    mails.insert(mails.begin(),
                 Row{"0", std::to_string(nextNumber(mails)), headline, text + sum,
                     kindNumber(goods.kind, _call.data), isMoney(goods.kind) ? amount : goods.id,
                     dateText(_call.now), amount});
}

void Belongings::add(const Goods& goods)
{
    if (purse(goods.kind)) {
        addMoney(goods.kind, goods.amount);
    } else if (goods.kind == "ITEM") {
        addItem(goods.id, goods.amount);
    } else if (goods.kind == "TITLE") {
        findOrAdd(_player.table("titles"), kKey, {"0", goods.id});
    } else if (goods.kind == "AVATAR") {
        findOrAdd(_player.table("avatars"), 0, {goods.id});
    } else {
        for (long i = 0; i < goods.amount; ++i) {
            if (goods.kind == "MONSTER") addMonster({goods.id});
            if (goods.kind == "WEAPON") addWeapon({goods.id});
        }
    }
}

void Belongings::pay(const std::vector<Goods>& price)
{
    for (const Goods& goods : price) {
        if (goods.amount < 0 || count(goods.kind, goods.id) < goods.amount)
            throw Refusal{"PARAM_ERROR", {"not enough of " + goods.kind + " " + goods.id}};
    }
    for (const Goods& goods : price) {
        add({goods.kind, goods.id, -goods.amount});
    }
}

void Belongings::addMonster(const Row& columns)
{
    const Row kind = find(_call.table(monsterKind::kTable), columns.at(0));
    if (kind.empty()) throw Refusal{"PARAM_ERROR", {"no monster " + columns[0]}};
    Table& monsters = _player.table("monsters");
    Row row{"0", std::to_string(nextNumber(monsters)), columns[0], "1", "0",
            "0", text(kind, monsterKind::kSkill)};
    row.resize(ownMonster::kColumns, "0");
    std::copy(columns.begin() + 1, columns.end(), row.begin() + ownMonster::kLevel);
    monsters.push_back(row);
    see("monsters", columns[0]);
}

void Belongings::addWeapon(const Row& columns)
{
    const Row item = find(_call.table(item::kTable), columns.at(0));
    if (item.empty()) throw Refusal{"PARAM_ERROR", {"no weapon " + columns[0]}};
    Table& weapons = _player.table("weapons");
    Row row{"0", std::to_string(nextNumber(weapons))};
    row.insert(row.end(), columns.begin(), columns.end());
    row.resize(ownWeapon::kColumns, "0");
    row[ownWeapon::kKind] = text(item, item::kKind);
    weapons.push_back(row);
    see("weapons", columns[0]);
}

void Belongings::removeMonsters(const std::vector<std::string>& numbers)
{
    for (const std::string& number : numbers) {
        monster(number);  // refuses an unknown one
    }
    for (const std::string& number : numbers) {
        std::erase_if(_player.table("monsters"),
                      [&](const Row& row) { return row[kKey] == number; });
        for (Row& slot : _player.table("parties")) {
            std::replace(slot.begin() + partySlot::kMain, slot.end(), number, std::string("0"));
        }
    }
}

void Belongings::removeWeapons(const std::vector<std::string>& numbers)
{
    for (const std::string& number : numbers) {
        weapon(number);  // refuses an unknown one
    }
    for (const std::string& number : numbers) {
        unequip(number);
        std::erase_if(_player.table("weapons"),
                      [&](const Row& row) { return row[kKey] == number; });
    }
}

void Belongings::unequip(const std::string& weapon)
{
    for (Row& monster : _player.table("monsters")) {
        for (const std::size_t hand : {ownMonster::kWeapon, ownMonster::kGuard}) {
            if (monster.at(hand) == weapon) monster[hand] = "0";
        }
    }
}

}  // namespace standin
