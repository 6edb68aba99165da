#pragma once

#include <memory>
#include <vector>

#include "engine/Node.h"

// One of the parts that appear on the title one after the other. A part adds its pictures to the
// title, hidden until its turn.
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

// Returns the parts in their order: the fade-in, the mascot, the logo, the ribbon below the logo,
// and the prompt for a touch with the maker's name and the version.
std::vector<std::unique_ptr<BaseAnime>> createTitleParts(engine::Node& title);
