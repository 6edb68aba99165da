#include "GameLibs/UserData/UserPictureBook.h"

void UserPictureBook::read(const Reply&)
{
}
