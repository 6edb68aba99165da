#pragma once

#include <memory>
#include <vector>

#include "engine/Node.h"

// One of the things that appear on the title, one after the other. It places its pictures on the
// title by itself, hidden until it is its turn.
class BaseAnime
{
public:
    virtual ~BaseAnime() = default;

    // Starts the part's entrance; with `finished` the part appears at once.
    virtual void enable(bool finished) = 0;
    // Call once a frame during the part's entrance. Returns true when it has ended and the next
    // part may start.
    virtual bool proc() = 0;
    // Called when the player starts the game.
    virtual void end() {}
};

// Dawn, the mascot that drops onto the logo, the logo, the ribbon below it, and at last what calls
// for a touch, with the maker's name and the version.
std::vector<std::unique_ptr<BaseAnime>> createTitleParts(engine::Node& title);
