#pragma once

#include <cstddef>
#include <vector>

#include "Classes/MasterData/EffectData.h"

// The sprite effects, which come with the application.
class EffectMaster
{
public:
    // From any thread.
    void load();

    // Without changes when there is none.
    const EffectData& find(std::size_t id) const;

private:
    std::vector<EffectData> _effects;
};
