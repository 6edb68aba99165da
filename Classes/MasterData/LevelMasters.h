#pragma once

#include <string>
#include <utility>

#include "Classes/MasterData/LevelData.h"
#include "Classes/MasterData/LevelTable.h"

// The experience that the player needs at a level to reach the next.
class ExperienceMaster : public LevelTable<int>
{
public:
    ExperienceMaster() : LevelTable("ExpData", 1, "csv") {}

private:
    int read(const Row& row) const override { return row.number(2); }
};

// The levels of one extension.
class ExtensionMaster : public LevelTable<ExtensionLevel>
{
public:
    ExtensionMaster(std::string tag, int number) : LevelTable(std::move(tag), number, "csv") {}

private:
    ExtensionLevel read(const Row& row) const override
    {
        return {.value = row.number(2), .price = row.number(1)};
    }
};
