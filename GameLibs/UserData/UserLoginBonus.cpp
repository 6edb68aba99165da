#include "GameLibs/UserData/UserLoginBonus.h"

void UserLoginBonus::read(const Reply& reply)
{
    _loginBonusValues.clear();
    for (const Row& record : reply.listed()) {
        _loginBonusValues[record.id(1)] = record.number(2);
    }
}
