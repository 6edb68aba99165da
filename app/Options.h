#pragma once

#include <ctime>
#include <optional>
#include <string>
#include <vector>

#include "engine/Geometry.h"

namespace app {

// What the command line asks for.
struct Options
{
    std::string server = {};
    std::string player = {};  // the template; "" only for a server that the command line names
    std::string resources = {};
    std::string data = {};
    engine::Size size{640, 960};
    bool headless = false;
    bool verbose = false;
    int frames = 0;
    std::string shot = {};
    std::string tree = {};
    std::string taps = {};
    std::optional<std::time_t> clock = {};
    std::optional<long> seed = {};
};

// Nothing when an option is wrong; `complaint` then says what, and lists what there is.
std::optional<Options> readOptions(const std::vector<std::string>& arguments,
                                   std::string& complaint);

}  // namespace app
