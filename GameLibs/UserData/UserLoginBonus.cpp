#include "GameLibs/UserData/UserLoginBonus.h"

void UserLoginBonus::read(const Reply& reply)
{
    _days.clear();
    for (const Row& record : reply.listed()) {
        _days[record.id(1)] = record.number(2);
    }
}
