#include "GameLibs/UserData/UserMail.h"

void UserMail::read(const Reply&)
{
}
