#include "GameLibs/UserData/UserMonstersQuest.h"

void UserMonstersQuest::read(const Reply&)
{
}
