#pragma once

#include <cstddef>
#include <map>
#include <string>
#include <vector>

#include "engine/Geometry.h"

// The settings in a motion's file that decide which motion follows.
struct MotionData
{
    int next = 0;
    int repeats = 0;

    // True when the character stands afterwards; otherwise the motion that the game asked for
    // follows.
    bool endsStanding() const { return next == 0 && repeats > 0; }
};

// A sprite in a character's animation that takes its picture from the game.
struct SacPartsInfo
{
    enum Type { Body = 1, EffectFrame = 4 };

    std::string sprite;
    std::string picture;
    bool isNumbered = false;  // the picture's name is a format for the character's image number
    int type = 0;
};

// A kind of animated character: nearly all share one body and its motions, and each of the largest
// bosses has its own.
struct CharacterKind
{
    std::string animation;  // the key-frame file
    engine::Size size;      // of the box in which it stands, in points
    std::vector<MotionData> motions;
    std::map<int, std::string> labels;                     // each motion's section in the animation
    std::map<std::string, SacPartsInfo> parts;             // by the game's name for the part
    std::map<unsigned, std::vector<std::string>> effects;  // by effect id: the parts that show it

    // Returns an empty motion for an unknown number.
    const MotionData& motion(int number) const
    {
        static const MotionData none;
        const auto index = static_cast<std::size_t>(number);
        return index < motions.size() ? motions[index] : none;
    }
};
