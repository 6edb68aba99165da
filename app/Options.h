#pragma once

#include <ctime>
#include <optional>
#include <string>
#include <vector>

#include "engine/Geometry.h"

namespace app {

// The options of the command line.
struct Options
{
    std::string server = {};
    std::string player = {};  // the template; "" only for a server that the command line names
    std::string resources = {};
    std::string data = {};
    std::optional<engine::Size> size = {};
    bool headless = false;
    bool verbose = false;
    int frames = 0;
    std::string shot = {};
    std::string tree = {};
    std::string taps = {};
    std::optional<std::time_t> clock = {};
    std::optional<long> seed = {};
    bool help = false;
};

// The sentence, and below it the list of all options.
std::string listOptions(const std::string& sentence);

// Returns nothing when an option is wrong; `complaint` then names it and lists the valid options.
std::optional<Options> readOptions(const std::vector<std::string>& arguments,
                                   std::string& complaint);

}  // namespace app
