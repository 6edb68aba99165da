#pragma once

#include "Classes/MasterData/ItemData.h"
#include "Classes/MasterData/MasterTable.h"

// All kinds of items, weapons and guards included.
class ItemMaster : public MasterTable<_ItemData>
{
public:
    ItemMaster() : MasterTable("ItemMaster", 6) {}

private:
    _ItemData read(const Row& row) const override;
};
