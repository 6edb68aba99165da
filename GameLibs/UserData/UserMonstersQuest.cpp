#include "GameLibs/UserData/UserMonstersQuest.h"

void UserMonstersQuest::read(const Reply&)
{
}

bool UserMonstersQuest::checkCheckMonstersQuestReleaseData()
{
    return _release.check([](const Reply&) {});
}
