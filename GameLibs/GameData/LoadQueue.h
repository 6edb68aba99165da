#pragma once

#include <cstddef>
#include <deque>
#include <vector>

#include "GameLibs/GameData/ServerTable.h"

// Loads tables one after the other.
class LoadQueue
{
public:
    using Tables = std::vector<ServerTable*>;

    // Starts loading the tables, and drops those still queued by an earlier call.
    void start(const Tables& tables, bool ignoresCommonProcessing = false);
    // Poll once a frame: true when all tables are loaded.
    bool check();

    // The number of tables given to start().
    std::size_t total() const { return _total; }

private:
    void selectFirst();

    std::deque<ServerTable*> _waiting;
    std::size_t _total = 0;
    bool _ignoresCommonProcessing = false;
};
