#pragma once

#include <cstddef>
#include <map>
#include <string>
#include <vector>

class Reply;

// One line of a talk.
struct _DialogData
{
    int speaker = 0;  // a monster's id
    int display = 0;  // how the dialogue box shows it
    std::string text;
    int expression = 0;
};

// The talks of one occasion, by the moment at which they are held.
using Talks = std::map<unsigned, std::vector<_DialogData>>;

// Reads a reply with a field for each moment: its number, then four pieces for each line. The
// first line's speaker stands in this column.
Talks readTalks(const Reply& reply, std::size_t firstSpeaker);
