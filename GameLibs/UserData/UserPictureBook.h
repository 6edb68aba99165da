#pragma once

#include <map>
#include <set>

#include "GameLibs/UserData/Records/UserPictureBookData.h"
#include "GameLibs/UserData/UserTable.h"

// The monsters and equipment that the player has ever owned. select() loads the monsters; only the
// picture book requests the equipment.
class UserPictureBook : public UserTable
{
public:
    explicit UserPictureBook(UserData& user)
        : UserTable(user, {.path = "/user_monster_get_log/select.php",
                           .tag = "UserMonsterGetLogSelect",
                           .reply = Content::records(3, 0)})
    {
    }

    _UserPictureBookData pictureBookState;

    using Ids = std::set<unsigned>;
    const Ids& obtainedMonsters() const { return _obtainedMonsters; }
    // The families of one tribe of which the player has obtained a monster.
    const Ids& groups(int tribe) const { return valueAt(_typeGroups, tribe); }
    // The obtained monsters of one family.
    const Ids& groupMonsters(unsigned group) const { return valueAt(_groupMonsters, group); }

    // Requests the equipment. Poll the check once a frame: true when the reply has arrived.
    void createUserWeaponGetLog() { _equipment.ask(); }
    bool checkUserWeaponGetLog();
    const Ids& obtainedWeapons() const { return _obtainedWeapons; }
    const Ids& obtainedItems() const { return _obtainedItems; }  // the guards

private:
    void read(const Reply& reply) override;

    Ids _obtainedMonsters;
    std::map<int, Ids> _typeGroups;
    std::map<unsigned, Ids> _groupMonsters;
    Ids _obtainedWeapons;
    Ids _obtainedItems;
    Exchange _equipment{"/user_weapon_get_log/select.php", "UserWeaponGetLogSelect",
                        Content::records(3, 0)};
};
