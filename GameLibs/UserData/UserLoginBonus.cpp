#include "GameLibs/UserData/UserLoginBonus.h"

void UserLoginBonus::read(const Reply&)
{
}
