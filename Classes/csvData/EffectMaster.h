#pragma once

#include <cstddef>
#include <vector>

#include "Classes/MasterData/EffectData.h"

// The sprite effects, which come with the application.
class EffectMaster
{
public:
    // Reads the file. May be called from any thread.
    void create();

    // Returns an empty effect for an unknown id.
    const EffectData& find(std::size_t id) const;

private:
    std::vector<EffectData> _effects;
};
