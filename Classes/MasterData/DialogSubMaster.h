#pragma once

#include "Classes/MasterData/MasterRows.h"

// The talks that the picture book can play again.
class DialogSubMaster : public MasterRows
{
public:
    DialogSubMaster() : MasterRows("DialogSubMaster", 12) {}

private:
    void readAll(const std::vector<Row>& rows) override;
};
