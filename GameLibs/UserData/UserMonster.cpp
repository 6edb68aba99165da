#include "GameLibs/UserData/UserMonster.h"

void UserMonster::read(const Reply& reply)
{
    _monsters.clear();
    for (const Row& record : reply.listed()) {
        _monsters[record.id(1)] = {
            .monsterId = record.id(2),
            .level = record.number(3),
            .exp = record.number(4),
            .plus = record.number(5),
            .skillId = record.id(6),
            .weaponId = record.id(7),
            .guardId = record.id(8),
            .styleId = record.id(10),
            .favorite = record.flag(11),
        };
    }
}
