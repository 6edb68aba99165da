#include "GameLibs/UserData/UserInvite.h"

void UserInvite::read(const Reply&)
{
}
