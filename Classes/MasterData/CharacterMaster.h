#pragma once

#include <vector>

#include "Classes/MasterData/CharacterData.h"
#include "Classes/MasterData/MasterTable.h"

// All kinds of monsters.
class CharacterMaster : public MasterTable<_CharacterData>
{
public:
    CharacterMaster();

    // The ids of all monsters of one _CharacterData::kind.
    std::vector<unsigned> getCharacterSelectData(int kind) const
    {
        return idsWhere([kind](const _CharacterData& monster) { return monster.kind == kind; });
    }

    // Whether a monster's picture comes with the application: judged by the monster's id, or by the
    // image that its record names. Only tests call this.
    bool checkResourceImageCharacter(unsigned id, bool byImage = false) const;

private:
    _CharacterData read(const Row& row) const override;
};
