#include "Classes/MasterData/DialogSubMaster.h"

void DialogSubMaster::readAll(const std::vector<Row>&)
{
}
