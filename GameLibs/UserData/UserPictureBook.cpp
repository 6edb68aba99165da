#include "GameLibs/UserData/UserPictureBook.h"

#include "GameLibs/UserData/UserData.h"

namespace {

// All that are listed; a list without any may still have an empty field.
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
    _monsters.clear();
    _groups.clear();
    _groupMonsters.clear();
    for (const unsigned id : readIds(reply)) {
        const _CharacterData& monster = _master.monsters.find(id);
        _monsters.insert(id);
        _groups[monster.tribe()].insert(monster.group);
        _groupMonsters[monster.group].insert(id);
    }
}

bool UserPictureBook::checkUserWeaponGetLog()
{
    return _equipment.check([this](const Reply& reply) {
        _weapons.clear();
        _guards.clear();
        for (const unsigned id : readIds(reply)) {
            const bool isWeapon = _master.items.find(id).kind == _ItemData::Weapon;
            (isWeapon ? _weapons : _guards).insert(id);
        }
    });
}
