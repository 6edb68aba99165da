#include "Classes/Market/Summon/GachaBannerCache.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/Fetcher.h"
#include "GameLibs/Core/HttpConnection.h"
#include "engine/Log.h"

namespace {

constexpr char kServerFolder[] = "/img/campaign/";
constexpr char kListName[] = "download.txt";  // the names of the kept banners, one a line
constexpr int kHttpOk = 200;

std::string pathOf(std::string_view name)
{
    return kGachaBannerFolder + std::string(name);
}

std::string tagOf(const std::string& name)
{
    return "_GachaBanner_;" + name;
}

}  // namespace

void GachaBannerCache::connectGacheBanner(const std::set<std::string>& names)
{
    _isRunning = true;
    for (const std::string& name : names) {
        if (!isFileName(name)) continue;
        _wanted.insert(name);
        if (CPPMyStd::getFileSize(pathOf(name)) > 0) continue;
        _pending.insert(name);
        HttpConnection::getInstance().connectImage(kServerFolder + name, tagOf(name), false);
    }
}

bool GachaBannerCache::checkConnectGachaBanner()
{
    std::erase_if(_pending,
                  [this](const std::string& name) { return createGachaBannerData(name); });
    if (!_pending.empty()) return false;
    if (std::exchange(_isRunning, false)) replaceList();
    return true;
}

// Saves a downloaded banner. Returns false while its reply is awaited.
bool GachaBannerCache::createGachaBannerData(const std::string& name) const
{
    HttpConnection& link = HttpConnection::getInstance();
    const auto reply = link.getRequestData(tagOf(name));
    if (!reply && !link.isRefused(tagOf(name))) return false;
    link.deleteRequestData(tagOf(name));
    if (reply && reply->code() == kHttpOk) keepFile(pathOf(name), reply->text(1));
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
