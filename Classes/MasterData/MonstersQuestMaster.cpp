#include "Classes/MasterData/MonstersQuestMaster.h"

void MonstersQuestMaster::readAll(const std::vector<Row>&)
{
}
