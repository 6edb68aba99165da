#pragma once

#include <optional>
#include <string>
#include <vector>

// The help pages that come with the application.
namespace HelpMaster {

struct HelpData
{
    bool restricted = false;  // listed only while SettingTables::viewFlg is on
    std::string title;
    std::vector<std::string> body;  // line by line
};

// Reads a page; returns nothing when there is no such file.
std::optional<HelpData> makeData(const std::string& name);
// The page, read at its first use and kept until it is released; null when there is no such file.
const HelpData* load(const std::string& name);
void release(const std::string& name);
void releaseAll();

}  // namespace HelpMaster
