#pragma once

#include <optional>
#include <string>
#include <vector>

#include "GameLibs/Android/SceneTable.h"

// Stands for the areas above the root layer: 1 to 7 and the opening, plain scenes that keep a
// diary.
struct Areas
{
    std::vector<std::string> diary;
    std::optional<int> loadsFirst;  // this area opens behind a loading scene, once
    engine::Call<> loaded;          // the start-up load's end, for the test to call

    std::vector<std::string> read() { return std::exchange(diary, {}); }
};

inline Areas areas;
