#pragma once

#include <array>
#include <map>
#include <vector>

#include "Classes/MasterData/DialogData.h"

// The talks that come with the application.
class DialogMaster
{
public:
    enum Kind { Boss, DungeonClear, Hero, LevelUp, Special, Tutorial };
    using Talk = std::vector<_DialogData>;

    // Reads all talks. May be called from any thread.
    void createBossDialog();

    // Returns a talk without lines for an unknown id. A boss's talk has the id of its dungeon.
    const Talk& find(Kind kind, unsigned id) const;
    const std::map<unsigned, Talk>& records(Kind kind) const { return _talks[kind]; }

    // On reaching these levels the player hears the level-up talks 1, 2, 3, …
    static constexpr std::array kLevels{5, 10, 15, 20, 25, 30, 40};

private:
    std::array<std::map<unsigned, Talk>, 6> _talks;
};
