#pragma once

#include <map>

#include "Classes/MasterData/MasterRows.h"
#include "GameLibs/GameData/Records.h"

// Which monster is released for summons at which level.
class GachaReleaseData : public MasterRows
{
public:
    GachaReleaseData() : MasterRows("GachaRelease", 5) {}

    // Returns 0 for an id without a release.
    int find(unsigned id) const { return valueAt(_releases, id); }

private:
    void readAll(const std::vector<Row>& rows) override;

    std::map<unsigned, int> _releases;
};
