#include "GameLibs/UserData/UserMake.h"

void UserMake::read(const Reply&)
{
}
