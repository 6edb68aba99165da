#include "GameLibs/UserData/UserStoneBuyBonus.h"

void UserStoneBuyBonus::read(const Reply&)
{
}
