#include "GameLibs/UserData/UserUnion.h"

void UserUnion::read(const Reply&)
{
}
