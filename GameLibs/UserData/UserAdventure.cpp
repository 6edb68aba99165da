#include "GameLibs/UserData/UserAdventure.h"

void UserAdventure::read(const Reply&)
{
}
