#pragma once

#include <vector>

#include "Classes/MasterData/ItemData.h"
#include "Classes/MasterData/MasterTable.h"

// All kinds of items, weapons and guards included.
class ItemMaster : public MasterTable<_ItemData>
{
public:
    ItemMaster();

    // The ids of the items of one kind that have this rarity (0: any) and one of these categories
    // (none: any).
    std::vector<unsigned> getItemSelectIDVector(int kind, int rarity = 0,
                                                const std::vector<int>& categories = {}) const;

private:
    _ItemData read(const Row& row) const override;
};
