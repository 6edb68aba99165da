#include "Classes/Market/Summon/GachaBannerCache.h"

#include <iterator>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/FetchedFiles.h"
#include "engine/Log.h"

namespace {

constexpr char kServerFolder[] = "/img/campaign/";
constexpr char kListName[] = "download.txt";  // the names of the kept banners, one a line

std::string pathOf(std::string_view name)
{
    return kGachaBannerFolder + std::string(name);
}

}  // namespace

void GachaBannerCache::connectGacheBanner(const std::set<std::string>& names)
{
    _isRunning = true;
    for (const std::string& name : names) {
        if (!isFileName(name)) continue;
        _wanted.insert(name);
        if (CPPMyStd::getFileSize(pathOf(name)) > 0) continue;
        _pending.try_emplace(name, kServerFolder + name, "_GachaBanner_;" + name);
    }
}

bool GachaBannerCache::checkConnectGachaBanner()
{
    for (auto banner = _pending.begin(); banner != _pending.end();) {
        const std::string path = pathOf(banner->first);
        const bool hasCome =
            banner->second.check([&path](const std::string& bytes) { keepPicture(path, bytes); });
        banner = hasCome ? _pending.erase(banner) : std::next(banner);
    }
    if (!_pending.empty()) return false;
    if (std::exchange(_isRunning, false)) replaceList();
    return true;
}

// Deletes the banners of the old list that are no longer wanted, and writes the new list.
void GachaBannerCache::replaceList() const
{
    const std::string oldList = CPPMyStd::readFile(pathOf(kListName)).value_or("");
    if (!oldList.empty()) engine::log("--- filedata : %s ---", oldList.c_str());
    for (const std::string_view name : CPPMyStd::split(oldList, "\n")) {
        const bool isDropped = isFileName(name) && !_wanted.contains(std::string(name));
        if (isDropped) CPPMyStd::deleteFile(pathOf(name));
    }
    std::string list;
    for (const std::string& name : _wanted) {
        list += (list.empty() ? "" : "\n") + name;
    }
    engine::log("--- %s ---", list.c_str());
    if (list != oldList) keepFile(pathOf(kListName), list);
}
