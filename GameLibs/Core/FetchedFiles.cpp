#include "GameLibs/Core/FetchedFiles.h"

#include <algorithm>
#include <cctype>
#include <filesystem>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/Phone.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Pixels.h"

namespace {

bool mayKeep(const std::string& name)
{
    const std::filesystem::path path = std::filesystem::path(name).lexically_normal();
    if (!engine::files::staysInside(name) || name.find('\0') != name.npos) return false;
    if (!path.has_filename() || path == ".") return false;
    // Folders have no extension. One with a file's name would take that file's place for good.
    const auto hasExtension = [](const std::filesystem::path& part) {
        return part.has_extension();
    };
    if (std::ranges::any_of(path.parent_path(), hasExtension)) return false;
    // The game's own saved files lie directly in the writable folder, and must not be overwritten.
    const std::filesystem::path top = *path.begin();
    return top.extension() != ".dat" && top.extension() != ".txt";
}

}  // namespace

std::vector<std::string> namesIn(std::string_view list)
{
    constexpr std::size_t kLongestList = 4 << 20;  // in bytes, far more than the game needs
    // An editor may have left a mark at the beginning, and Windows' line ends.
    constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";
    if (list.starts_with(kByteOrderMark)) list.remove_prefix(kByteOrderMark.size());
    std::vector<std::string> names;
    for (const std::string_view line : CPPMyStd::split(list.substr(0, kLongestList), "\n")) {
        const std::string name(line.substr(0, line.find_last_not_of("\r ") + 1));
        if (name.empty()) continue;
        if (mayKeep(name)) {
            names.push_back(name);
        } else {
            engine::warn("Skipped %s", name.c_str());
        }
    }
    return names;
}

bool isWebPage(std::string_view content, bool isPicture)
{
    constexpr std::size_t kBytesSearched = 256;
    constexpr std::string_view kBeginnings[] = {"<!doctype", "<script", "<meta", "<!--"};
    std::string start(content.substr(0, kBytesSearched));
    std::ranges::transform(start, start.begin(), [](unsigned char c) { return std::tolower(c); });
    if (start.find("<html") != start.npos || start.find("<!doctype html") != start.npos)
        return true;
    return isPicture && std::ranges::any_of(kBeginnings, [&](std::string_view beginning) {
               return start.starts_with(beginning);
           });
}

bool isFileName(std::string_view name)
{
    return !name.empty() && name != "." && name != ".." && name.find('/') == name.npos &&
           name.find('\0') == name.npos;
}

bool keepFile(const std::string& name, std::string_view content)
{
    for (auto end = name.find('/'); end != name.npos; end = name.find('/', end + 1)) {
        const std::string above = name.substr(0, end);
        // A download without an extension may have taken the folder's place.
        if (engine::files::size(engine::files::writableFolder() + above))
            CPPMyStd::deleteFile(above);
        ObjCMyStd::makeDirectory(above);
    }
    engine::log("create file : %s", name.c_str());
    const bool written = CPPMyStd::writeFile(name, content);
    if (!written) engine::warn("Error: Failed File Write %s", name.c_str());
    return written;
}

void keepPicture(const std::string& name, std::string_view content)
{
    if (engine::decodePixels(std::as_bytes(std::span(content)))) keepFile(name, content);
}
