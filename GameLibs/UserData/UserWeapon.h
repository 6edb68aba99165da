#pragma once

#include <set>
#include <vector>

#include "GameLibs/UserData/OwnedTable.h"
#include "GameLibs/UserData/Records/UserWeaponData.h"

// The weapons and guards that the player owns, equipped or not.
class UserWeapon : public OwnedTable<_UserWeaponData>
{
public:
    explicit UserWeapon(UserData& user);

    int getWeaponHaveNum(unsigned itemId) const;
    // The unique ids of all weapons, or of all guards.
    std::vector<unsigned> getWeaponIDByType(int kind) const;
    // The unique ids of the equipment with these item ids, ascending or grouped by item id.
    std::vector<unsigned> getWeaponDataByID(const std::set<unsigned>& itemIds,
                                            bool groupByItem = false) const;

    // Stores a weapon after refining, and tells the server its new plus.
    void updateWeaponData(unsigned uniqueId, const _UserWeaponData& weapon);
    // Poll once a frame: true when the server has stored that plus.
    bool checkUpdateWeaponData();

    // Has the server add equipment, which gets unique ids there, and loads the table again. Poll
    // the check once a frame. No screen uses these, nor deleteWeaponData().
    void addWeaponData(const std::vector<_UserWeaponData>& weapons);
    bool checkWeaponAddRequestData();
    // Removes a weapon. With `send` the server is told to delete it.
    void deleteWeaponData(unsigned uniqueId, bool send);

    // Also reads other players' equipment, which the server sends in the same format.
    _UserWeaponData readRecord(const Row& row) const override;

private:
    void read(const Reply& reply) override;

    Exchange _insertion{"/user_weapon/insert.php", "UserWeaponInsert", Content::none()};
    Exchange _update{"/user_weapon/update.php", "UserWeaponUpdate", Content::none()};
};
