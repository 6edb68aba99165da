#include "GameLibs/UserData/UserPictureBook.h"

#include "GameLibs/UserData/UserData.h"

namespace {

// The ids from field 3 on. An empty list may still have an empty field.
std::vector<unsigned> readIds(const Reply& reply)
{
    std::vector<unsigned> ids;
    for (std::size_t i = 3; i < reply.size(); ++i) {
        if (reply.id(i) != 0) ids.push_back(reply.id(i));
    }
    return ids;
}

}  // namespace

void UserPictureBook::read(const Reply& reply)
{
    _obtainedMonsters.clear();
    _typeGroups.clear();
    _groupMonsters.clear();
    for (const unsigned id : readIds(reply)) {
        const _CharacterData& monster = _master.monsters.find(id);
        _obtainedMonsters.insert(id);
        _typeGroups[monster.tribe()].insert(monster.group);
        _groupMonsters[monster.group].insert(id);
    }
}

bool UserPictureBook::checkUserWeaponGetLog()
{
    return _equipment.check([this](const Reply& reply) {
        _obtainedWeapons.clear();
        _obtainedItems.clear();
        for (const unsigned id : readIds(reply)) {
            const bool isWeapon = _master.items.find(id).kind == _ItemData::Weapon;
            (isWeapon ? _obtainedWeapons : _obtainedItems).insert(id);
        }
    });
}
