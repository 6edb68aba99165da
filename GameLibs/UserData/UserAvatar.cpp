#include "GameLibs/UserData/UserAvatar.h"

void UserAvatar::read(const Reply&)
{
}
