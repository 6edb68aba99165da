#include "GameLibs/UserData/UserWeapon.h"

void UserWeapon::read(const Reply&)
{
}
