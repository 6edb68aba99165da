#include "GameLibs/UserData/UserPresent.h"

void UserPresent::read(const Reply&)
{
}
