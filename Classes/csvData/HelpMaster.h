#pragma once

#include <optional>
#include <string>
#include <vector>

// The help pages that come with the application.
namespace HelpMaster {

struct HelpData
{
    bool restricted = false;
    std::string title;
    std::vector<std::string> body;  // line by line
};

// Nothing when there is no such file.
std::optional<HelpData> makeData(const std::string& name);

}  // namespace HelpMaster
