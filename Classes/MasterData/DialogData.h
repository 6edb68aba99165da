#pragma once

#include <cstddef>
#include <map>
#include <string>
#include <vector>

#include "GameLibs/Core/Content.h"

// One line of a talk.
struct _DialogData
{
    int speaker = 0;  // a monster's id
    int display = 0;  // the display mode of the dialogue box
    std::string text;
    int expression = 0;
};

// The moments of a run at which an event or a quest may have a talk.
namespace talkScene {

enum : int { kEntry = 1, kBoss, kClear, kHero, kRareMonster };

}  // namespace talkScene

// The talks of one event or quest stage, by their talkScene.
using Talks = std::map<unsigned, std::vector<_DialogData>>;

// Reads a reply with a field for each scene: its number, then four columns for each line.
// `firstSpeaker` is the column of the first line's speaker.
Talks readTalks(const Reply& reply, std::size_t firstSpeaker);
// What such a reply holds: the last scene has no line, or at least a whole one.
Content talkContent(std::size_t firstSpeaker);
