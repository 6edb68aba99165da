#include "GameLibs/UserData/UserItem.h"

void UserItem::read(const Reply&)
{
}
