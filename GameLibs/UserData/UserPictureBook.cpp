#include "GameLibs/UserData/UserPictureBook.h"

#include "GameLibs/UserData/UserData.h"

namespace {

constexpr std::size_t kFirstId = 3;
constexpr int kWeapon = 2;  // kind of item

}  // namespace

void UserPictureBook::read(const Reply& reply)
{
    _monsters.clear();
    _groups.clear();
    _groupMonsters.clear();
    for (std::size_t i = kFirstId; i < reply.size(); ++i) {
        const _CharacterData& monster = _master.monsters.find(reply.id(i));
        _monsters.insert(reply.id(i));
        _groups[monster.tribe()].insert(monster.group);
        _groupMonsters[monster.group].insert(reply.id(i));
    }
}

bool UserPictureBook::checkUserWeaponGetLog()
{
    return _equipment.check([this](const Reply& reply) {
        _weapons.clear();
        _guards.clear();
        for (std::size_t i = kFirstId; i < reply.size(); ++i) {
            const bool isWeapon = _master.items.find(reply.id(i)).kind == kWeapon;
            (isWeapon ? _weapons : _guards).insert(reply.id(i));
        }
    });
}
