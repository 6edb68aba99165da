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

    // Its turn has come; or, `finished`, the player doesn't want to wait for it.
    virtual void enable(bool finished) = 0;
    // Once a frame during its turn. True when it has found its place, and the next one may come.
    virtual bool proc() = 0;
    // The player starts the game.
    virtual void end() {}
};

// Dawn, the mascot that drops onto the logo, the logo, the ribbon below it, and at last what calls
// for a touch, with the maker's name and the version.
std::vector<std::unique_ptr<BaseAnime>> createTitleParts(engine::Node& title);
