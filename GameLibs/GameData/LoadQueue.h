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

    // Gives up what an earlier call has left.
    void start(const Tables& tables, bool ignoresCommonProcessing = false);
    // Once a frame: true when all are in.
    bool check();

    // How many there were at the start.
    std::size_t total() const { return _total; }
    bool isEmpty() const { return _waiting.empty(); }

private:
    void selectFirst();

    std::deque<ServerTable*> _waiting;
    std::size_t _total = 0;
    bool _ignoresCommonProcessing = false;
};
