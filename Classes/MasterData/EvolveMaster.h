#pragma once

#include <ctime>
#include <map>
#include <vector>

#include "Classes/MasterData/EvolveData.h"
#include "Classes/MasterData/MasterTable.h"

// The evolution recipes.
class EvolveMaster : public MasterTable<_EvolveData>
{
public:
    EvolveMaster();

    // The ids of the recipes by which a monster can evolve at `now`.
    std::vector<unsigned> getEvolAfterList(unsigned monsterId, std::time_t now) const;

private:
    _EvolveData read(const Row& row) const override;
    void readAll(const std::vector<Row>& rows) override;

    std::map<unsigned, std::vector<unsigned>> _recipes;  // by the monster that evolves
};
