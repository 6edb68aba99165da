#include "GameLibs/UserData/UserPresentBox.h"

void UserPresentBox::read(const Reply&)
{
}
