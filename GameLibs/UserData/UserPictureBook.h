#pragma once

#include <map>
#include <set>

#include "GameLibs/UserData/UserPictureBookData.h"
#include "GameLibs/UserData/UserTable.h"

// The monsters and equipment that the player has ever owned. The table itself brings the monsters;
// the equipment is asked for by the picture book alone.
class UserPictureBook : public UserTable
{
public:
    explicit UserPictureBook(UserData& user)
        : UserTable(user,
                    {.path = "/user_monster_get_log/select.php", .tag = "UserMonsterGetLogSelect"})
    {
    }

    // Where the player is in the picture book.
    _UserPictureBookData place;

    using Ids = std::set<unsigned>;
    const Ids& obtainedMonsters() const { return _monsters; }
    // The families met of a tribe, and those of a family.
    const Ids& groups(int tribe) const { return valueAt(_groups, tribe); }
    const Ids& groupMonsters(unsigned group) const { return valueAt(_groupMonsters, group); }

    // Once a frame: true when the equipment is in.
    void createUserWeaponGetLog() { _equipment.ask(); }
    bool checkUserWeaponGetLog();
    const Ids& obtainedWeapons() const { return _weapons; }
    const Ids& obtainedGuards() const { return _guards; }

private:
    void read(const Reply& reply) override;

    Ids _monsters;
    std::map<int, Ids> _groups;
    std::map<unsigned, Ids> _groupMonsters;
    Ids _weapons;
    Ids _guards;
    Exchange _equipment{"/user_weapon_get_log/select.php", "UserWeaponGetLogSelect"};
};
