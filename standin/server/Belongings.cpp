#include "standin/server/Belongings.h"

#include <algorithm>

namespace standin {

namespace {

const std::string kKinds = "USER_MAIL_DISTRIBUTION_TYPE_";
const std::string kStones = "REAL_MONEY";

// Money in its columns of the player's record. Stones come as gifts here: paid ones have a column
// of their own and are spent last.
struct Purse
{
    const char* kind;
    const char* column;
    const char* most;
};
constexpr Purse kPurses[] = {
    {"GAME_MONEY", "3", "USER_DATA_GAME_MONEY_MAX"},
    {"REAL_MONEY", "23", ""},
    {"LOGIN_MEDAL", "11", "USER_DATA_LOGIN_MEDAL_MAX"},
    {"SOUL", "31", "USER_DATA_SOUL_MAX"},
};
const char* const kPaidStones = "2";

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
    return data.define(kKinds + name);
}

bool isMoney(const std::string& kind)
{
    return purse(kind) != nullptr;
}

Table activePacks(const Call& call)
{
    constexpr std::size_t kType = 29, kDays = 30;
    constexpr long kDaySeconds = 86400;
    Table active;
    for (const Row& bought : call.table("player/packs")) {
        const Row pack = find(call.table("packs"), bought[0]);
        const bool hasEnded =
            text(pack, kType) == call.data.define("APPPACK_TYPE_REGIST") &&
            readDate(text(bought, 1)) + number(pack, kDays) * kDaySeconds < call.now;
        if (!hasEnded) active.push_back(pack);
    }
    return active;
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
    Row* const found = find(_player.table(table), 1, number);
    if (!found) throw Refusal{"PARAM_ERROR", {"no " + number + " in " + table}};
    return *found;
}

long Belongings::count(const std::string& kind, const std::string& id)
{
    if (const Purse* const money = purse(kind)) {
        const auto column = [&](const char* name) {
            const std::string* const value = _player.column("user_data", name);
            return value ? number(*value) : 0;
        };
        return column(money->column) + (kind == kStones ? column(kPaidStones) : 0);
    }
    const Row* const held = find(_player.table("items"), 1, id);
    return held ? number(*held, 2) : 0;
}

bool Belongings::isFull(const Goods& goods)
{
    return goods.kind == "ITEM" &&
           count("ITEM", goods.id) + goods.amount > number(_call.data.define("USER_ITEM_NUM_MAX"));
}

void Belongings::addMoney(const std::string& kind, long amount)
{
    const Purse& money = *purse(kind);
    std::string& value = _player.value("user_data", money.column);
    long sum = number(value) + amount;
    if (sum < 0 && kind == kStones) {
        std::string& paid = _player.value("user_data", kPaidStones);
        paid = std::to_string(number(paid) + sum);
        sum = 0;
    }
    if (*money.most) sum = std::min(sum, number(_call.data.define(money.most)));
    value = std::to_string(sum);
}

void Belongings::addItem(const std::string& id, long amount)
{
    Table& items = _player.table("items");
    Row* held = find(items, 1, id);
    if (!held) held = &items.emplace_back(Row{"0", id, "0"});
    const long most = number(_call.data.define("USER_ITEM_NUM_MAX"));
    set(*held, 2, std::clamp(number(*held, 2) + amount, 0L, most));
}

void Belongings::see(const std::string& what, const std::string& id)
{
    Table& seen = _player.table(what + "_seen");
    if (!find(seen, 0, id)) seen.push_back({id});
}

void Belongings::send(const std::string& headline, const std::string& text, const Goods& goods)
{
    Table& mails = _player.table("mails");  // the newest first
    const std::string amount = std::to_string(goods.amount);
    mails.insert(mails.begin(),
                 Row{"0", std::to_string(nextNumber(mails)), headline, text,
                     kindNumber(goods.kind, _call.data), isMoney(goods.kind) ? amount : goods.id,
                     dateText(_call.now), amount});
}

void Belongings::add(const Goods& goods)
{
    if (purse(goods.kind)) {
        addMoney(goods.kind, goods.amount);
    } else if (goods.kind == "ITEM") {
        addItem(goods.id, goods.amount);
    } else if (goods.kind == "TITLE" || goods.kind == "AVATAR") {
        const bool isTitle = goods.kind == "TITLE";
        Table& table = _player.table(isTitle ? "titles" : "avatars");
        const std::size_t column = isTitle ? 1 : 0;
        if (!find(table, column, goods.id))
            table.push_back(isTitle ? Row{"0", goods.id} : Row{goods.id});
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
    const Row kind = find(_call.table("master/2"), columns.at(0));
    if (kind.empty() || columns.size() > 10)
        throw Refusal{"PARAM_ERROR", {"no monster " + columns[0]}};
    Table& monsters = _player.table("monsters");
    Row row{"0", std::to_string(nextNumber(monsters)), columns[0], "1", "0", "0", text(kind, 7)};
    row.resize(12, "0");
    std::copy(columns.begin() + 1, columns.end(), row.begin() + 3);
    monsters.push_back(row);
    see("monsters", columns[0]);
}

void Belongings::addWeapon(const Row& columns)
{
    const Row item = find(_call.table("master/6"), columns.at(0));
    if (item.empty()) throw Refusal{"PARAM_ERROR", {"no weapon " + columns[0]}};
    Table& weapons = _player.table("weapons");
    Row row{"0", std::to_string(nextNumber(weapons))};
    row.insert(row.end(), columns.begin(), columns.end());
    row.resize(10, "0");
    row[3] = text(item, 3);
    weapons.push_back(row);
    see("weapons", columns[0]);
}

void Belongings::removeMonsters(const std::vector<std::string>& numbers)
{
    for (const std::string& number : numbers) {
        monster(number);
    }
    for (const std::string& number : numbers) {
        std::erase_if(_player.table("monsters"), [&](const Row& row) { return row[1] == number; });
        for (Row& slot : _player.table("parties")) {
            std::replace(slot.begin() + 1, slot.end(), number, std::string("0"));
        }
    }
}

void Belongings::removeWeapons(const std::vector<std::string>& numbers)
{
    for (const std::string& number : numbers) {
        weapon(number);
    }
    for (const std::string& number : numbers) {
        unequip(number);
        std::erase_if(_player.table("weapons"), [&](const Row& row) { return row[1] == number; });
    }
}

void Belongings::unequip(const std::string& weapon)
{
    for (Row& monster : _player.table("monsters")) {
        std::replace(monster.begin() + 7, monster.begin() + 9, weapon, std::string("0"));
    }
}

}  // namespace standin
