#pragma once

#include <string>

#include "Classes/MasterData/LevelData.h"
#include "Classes/MasterData/LevelTable.h"

// The experience that the player needs at a level to reach the next.
class ExperienceMaster : public LevelTable<int>
{
public:
    ExperienceMaster();

private:
    int read(const Row& row) const override;
};

// The levels of one extension.
class ExtensionMaster : public LevelTable<ExtensionLevel>
{
public:
    ExtensionMaster(std::string tag, int number);

private:
    ExtensionLevel read(const Row& row) const override;
};
