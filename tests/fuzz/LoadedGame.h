#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

#include "Classes/Battle/Rules/Fight.h"

class UserData;

// The game without its screens: its tables, and a run that is fought with them. The stand-in's
// server replies in the same process.

// Nonsense in place of some of the server's values. Four bytes of the input make one change: the
// number of a reply, a table in it, a column, and what stands there in all rows.
class Changes
{
public:
    Changes() = default;
    Changes(const std::uint8_t* bytes, std::size_t size);

    // Call it for each reply in turn.
    std::string applyTo(const std::string& reply);

private:
    struct Change
    {
        int reply;
        std::size_t table;
        std::size_t column;
        const char* value;
    };

    std::vector<Change> _changes;
    int _replies = 0;
};

// Prepares a folder for the game's files, and its defines. Call it once.
void beginFuzzing();
// Starts the game anew. Returns false when it would show an error instead.
bool loadGame(Changes& changes);

// Chooses a run with two parties through three stages, and fixes its buttons.
void chooseRun(UserData& user, Changes& changes);
// Fights each stage for a while.
void fightOn(battle::Fight& fight);
// The numbers of the fuzzers' fights, which need no luck.
int draw(int lowest, int highest);
