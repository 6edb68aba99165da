#pragma once

#include <string>

#include "GameLibs/Widgets/ExLabel.h"
#include "engine/Sprite.h"

// A speaker on the stage: a bust comes in from the side, with a speech balloon beside it. The
// node's position is the stage's middle.
class FaceUp : public engine::Node
{
public:
    enum Side { Left, Right, Unseen };

    struct Line
    {
        unsigned speaker = 0;  // a monster's id; 0 shows the hero
        std::string text = {};
        int side = Left;        // any other number counts as Unseen
        std::string name = {};  // on a plate; "" for no plate
        int expression = 0;
    };

    // `leaves`: the speaker goes away after some seconds. `high`: on the tall stage of a battle.
    FaceUp(const Line& line, bool leaves, bool high);

    // Shows the same speaker's next text. "<##USER_NAME##>" stands for the player's name.
    void say(const std::string& text);

private:
    const int _side;
    engine::Sprite* _balloon;
    ExLabel* _text;
};
