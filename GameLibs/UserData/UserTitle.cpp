#include "GameLibs/UserData/UserTitle.h"

void UserTitle::read(const Reply&)
{
}
