#pragma once

#include <string>
#include <vector>

#include "standin/server/Call.h"
#include "standin/server/Rows.h"

namespace standin {

// An amount of goods that can be given away or paid with. The kind is the end of a define
// USER_MAIL_DISTRIBUTION_TYPE_...
struct Goods
{
    std::string kind;
    std::string id = "0";  // "0" for money
    long amount = 1;
};

// From a column such as "8:200101:1_1:500:0", where money has its amount in place of an id.
std::vector<Goods> readGoods(const std::string& column, const Data& data);
// Between a kind's name and the number of its define. An unknown number has the name "".
std::string kindName(const std::string& number, const Data& data);
std::string kindNumber(const std::string& name, const Data& data);
bool isMoney(const std::string& kind);

// The requesting player's belongings. The game keeps the same account on the device: a cost must be
// covered, and nothing grows past its limit.
class Belongings
{
public:
    explicit Belongings(Call& call) : _call(call), _player(call.player()) {}

    void add(const Goods& goods);
    // Takes the price, or refuses before anything is taken.
    void pay(const std::vector<Goods>& price);

    long count(const std::string& kind, const std::string& id = "0");
    // True for items that would exceed the most that a player can hold.
    bool isFull(const Goods& goods);

    // One of the player's own monsters or weapons, by its number. Refuses an unknown one.
    Row& monster(const std::string& number) { return own("monsters", number); }
    Row& weapon(const std::string& number) { return own("weapons", number); }
    // The monsters in one row of the chosen party: partySlot::kMain or kSub.
    std::vector<Row*> party(std::size_t row);

    // `columns` are those behind the monster's or weapon's own number, see players/veteran.txt.
    void addMonster(const Row& columns);
    void addWeapon(const Row& columns);
    void removeMonsters(const std::vector<std::string>& numbers);
    void removeWeapons(const std::vector<std::string>& numbers);
    // Takes the weapon off the monster that carries it.
    void unequip(const std::string& weapon);
    // Records an id for the picture book; `list` is "monsters" or "weapons".
    void see(const std::string& list, const std::string& id);

    // Sends the goods by mail.
    void send(const std::string& headline, const std::string& text, const Goods& goods);

private:
    Row& own(const std::string& table, const std::string& number);
    void addMoney(const std::string& kind, long amount);
    void addItem(const std::string& id, long amount);

    Call& _call;
    Player& _player;
};

}  // namespace standin
