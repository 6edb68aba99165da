#pragma once

#include <algorithm>
#include <string>

#include "tests/Classes/WholeGame.h"

// Adds a monster to the server's world, as an update during play does: it is like `model`, but for
// its id.
inline void addNewMonster(WholeGame& game, unsigned model, unsigned id)
{
    game.world.change("master/2", [model, id](standin::Table& monsters) {
        standin::Row fresh = *std::ranges::find(monsters, std::to_string(model),
                                                [](const standin::Row& row) { return row[0]; });
        fresh[0] = std::to_string(id);
        monsters.push_back(fresh);
    });
}
