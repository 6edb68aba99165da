#include "GameLibs/UserData/UserRareCharacter.h"

void UserRareCharacter::read(const Reply&)
{
}
