#include "Classes/MasterData/ShopMaster.h"

void ShopMaster::readAll(const std::vector<Row>&)
{
}
