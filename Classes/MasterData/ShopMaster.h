#pragma once

#include "Classes/MasterData/MasterRows.h"

// What the special-item shop sells, and when.
class ShopMaster : public MasterRows
{
public:
    ShopMaster() : MasterRows("ShopMaster", 17) {}

private:
    void readAll(const std::vector<Row>& rows) override;
};
