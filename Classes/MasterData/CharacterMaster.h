#pragma once

#include "Classes/MasterData/CharacterData.h"
#include "Classes/MasterData/MasterTable.h"

// All kinds of monsters.
class CharacterMaster : public MasterTable<_CharacterData>
{
public:
    CharacterMaster() : MasterTable("CharacterMaster", 2) {}

private:
    _CharacterData read(const Row& row) const override;
};
