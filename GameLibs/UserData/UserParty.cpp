#include "GameLibs/UserData/UserParty.h"

void UserParty::read(const Reply&)
{
}
