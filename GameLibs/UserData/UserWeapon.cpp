#include "GameLibs/UserData/UserWeapon.h"

#include <algorithm>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/UserData/UserData.h"

// A reply without a count is an error, not an empty table.
UserWeapon::UserWeapon(UserData& user)
    : OwnedTable(user, {.path = "/user_weapon/select.php",
                        .tag = "UserWeaponSelect",
                        .reply = Content::counted(3, 10)})
{
}

_UserWeaponData UserWeapon::readRecord(const Row& row) const
{
    return {
        .itemId = row.id(2),
        .plus = row.number(4),
        .type = row.number(3),
        .attack = row.number(5),
        .defence = row.number(6),
        .attackBonus = row.number(8),
        .defenceBonus = row.number(9),
    };
}

void UserWeapon::read(const Reply& reply)
{
    OwnedTable::read(reply);
    for (const auto& [uniqueId, weapon] : _records) {
        _user.make.setMakeReleaseList(_master.items.find(weapon.itemId).recipes);
    }
}

int UserWeapon::getWeaponHaveNum(unsigned itemId) const
{
    return static_cast<int>(std::ranges::count(
        _records, itemId, [](const auto& weapon) { return weapon.second.itemId; }));
}

std::vector<unsigned> UserWeapon::getWeaponIDByType(int kind) const
{
    std::vector<unsigned> uniqueIds;
    for (const auto& [uniqueId, weapon] : _records) {
        if (_master.items.find(weapon.itemId).kind == kind) uniqueIds.push_back(uniqueId);
    }
    return uniqueIds;
}

std::vector<unsigned> UserWeapon::getWeaponDataByID(const std::set<unsigned>& itemIds,
                                                    bool groupByItem) const
{
    std::vector<unsigned> uniqueIds;
    for (const auto& [uniqueId, weapon] : _records) {
        if (itemIds.contains(weapon.itemId)) uniqueIds.push_back(uniqueId);
    }
    if (groupByItem) {
        std::ranges::stable_sort(uniqueIds, {}, [this](unsigned id) { return find(id).itemId; });
    }
    return uniqueIds;
}

void UserWeapon::updateWeaponData(unsigned uniqueId, const _UserWeaponData& weapon)
{
    _UserWeaponData* const owned = change(uniqueId);
    if (!owned) return;
    *owned = weapon;
    _update.ask(numbered("param", {std::to_string(uniqueId) + "," + std::to_string(weapon.plus)}));
}

bool UserWeapon::checkUpdateWeaponData()
{
    return _update.check();
}

void UserWeapon::addWeaponData(const std::vector<_UserWeaponData>& weapons)
{
    std::vector<std::string> records;
    for (const _UserWeaponData& weapon : weapons) {
        records.push_back(CPPMyStd::join(
            std::array<std::int64_t, 6>{weapon.itemId, weapon.type, weapon.attack, weapon.defence,
                                        weapon.attackBonus, weapon.defenceBonus}));
    }
    _insertion.ask(numbered("param", records));
}

bool UserWeapon::checkWeaponAddRequestData()
{
    return _insertion.check([this](const Reply&) { select(); }) && checkSelect();
}

void UserWeapon::deleteWeaponData(unsigned uniqueId, bool send)
{
    _records.erase(uniqueId);
    if (send) sendDeletion("/user_weapon/delete.php", "UserWeaponDelete", {uniqueId});
}
