#include "Classes/Market/Summon/GachaUIData.h"

#include <algorithm>

#include "Classes/MasterData/CharacterMaster.h"
#include "GameLibs/Core/FetchedFiles.h"

namespace {

enum Field { kMode = 1, kOrder, kBanners, kTimedBanners, kPickups, kTimedPickups };

// Returns nothing for a key that names no summon, or a collaboration that isn't on.
std::optional<LotGachaData> summonOf(const std::string& key,
                                     const CollaboGachaSetting& collaborations)
{
    const Row parts(key, "_");
    const int slot = parts.number(1);
    if (parts.size() > 1 && !valueAt(collaborations, slot).on) return std::nullopt;
    return findSummon(parts.number(0), slot);
}

}  // namespace

// The catalogue needs its banners. Those for a limited time and the pickup monsters may be missing.
bool GachaUIData::isWhole(const Reply& reply)
{
    const bool isCatalogue = reply.list(kMode, ":").flag(1);
    return reply.reaches(kMode) && (!isCatalogue || reply.size() > kBanners);
}

GachaUIData::GachaUIData(const Reply& reply) : _isCatalogue(reply.list(kMode, ":").flag(1))
{
    if (!_isCatalogue) return;
    const Row order = reply.list(kOrder, ":").list(1, ";");
    for (std::size_t i = 0; i < order.size(); ++i) {
        _order.emplace_back(order.text(i));
    }
    for (const Row& entry : reply.rows(kBanners, "@", ":")) {
        _banners[std::string(entry.text(0))] = entry.text(1);
    }
    for (const Row& entry : reply.rows(kPickups, "@", ":")) {
        _pickups[std::string(entry.text(0))] = entry.ids(1, ";");
    }
    readTimedBanners(reply);
    readTimedPickups(reply);
}

// "key;start$end$file;start$end$file@key;…"
void GachaUIData::readTimedBanners(const Reply& reply)
{
    for (const Row& entry : reply.rows(kTimedBanners, "@", ";")) {
        if (entry.number(0) == 0) continue;
        for (std::size_t i = 1; i < entry.size(); ++i) {
            const Row record = entry.list(i, "$");
            if (record.text(2).empty()) continue;
            _timedBanners[std::string(entry.text(0))].push_back(
                {readWindow(record, 0), std::string(record.text(2))});
        }
    }
}

// "key$$$start$end$id;id$$start$end$id@key$$$…"
void GachaUIData::readTimedPickups(const Reply& reply)
{
    for (const Row& entry : reply.rows(kTimedPickups, "@", "$$$")) {
        if (entry.number(0) == 0) continue;
        for (std::size_t i = 1; i < entry.size(); ++i) {
            for (const Row& record : entry.rows(i, "$$", "$")) {
                _timedPickups[std::string(entry.text(0))].push_back(
                    {readWindow(record, 0), record.ids(2, ";")});
            }
        }
    }
}

std::set<std::string> GachaUIData::bannerFiles() const
{
    std::set<std::string> files;
    for (const auto& [key, file] : _banners) {
        files.insert(file);
    }
    for (const auto& [key, records] : _timedBanners) {
        for (const auto& record : records) {
            files.insert(record.value);
        }
    }
    return files;
}

// Of several timed banners the last one wins.
std::map<std::string, std::string> GachaUIData::bannersAt(std::time_t now) const
{
    std::map<std::string, std::string> banners = _banners;
    for (const auto& [key, records] : _timedBanners) {
        for (const auto& record : records) {
            if (record.window.holdsToEnd(now)) banners[key] = record.value;
        }
    }
    return banners;
}

// Of several timed lists the first one wins.
const std::vector<unsigned>& GachaUIData::pickupsAt(const std::string& key, std::time_t now) const
{
    const auto& records = valueAt(_timedPickups, key);
    const auto timed = std::ranges::find_if(
        records, [now](const auto& record) { return record.window.holdsToEnd(now); });
    return timed != records.end() && !timed->value.empty() ? timed->value : valueAt(_pickups, key);
}

std::set<unsigned> GachaUIData::pickups(const CollaboGachaSetting& collaborations,
                                        std::time_t now) const
{
    std::set<unsigned> monsters;
    for (const auto& [key, file] : bannersAt(now)) {
        if (!summonOf(key, collaborations)) continue;
        const std::vector<unsigned>& ids = pickupsAt(key, now);
        monsters.insert(ids.begin(), ids.end());
    }
    return monsters;
}

std::vector<BannerData> GachaUIData::createViewUIData(const CollaboGachaSetting& collaborations,
                                                      const CharacterMaster& monsters,
                                                      std::time_t now) const
{
    const auto byKey = bannersAt(now);
    std::vector<std::pair<std::string, std::string>> banners(byKey.begin(), byKey.end());
    std::ranges::stable_sort(banners, {}, [this](const auto& banner) {
        return std::ranges::find(_order, banner.first) - _order.begin();
    });

    std::vector<BannerData> pages;
    for (const auto& [key, file] : banners) {
        const std::optional<LotGachaData> gacha = summonOf(key, collaborations);
        if (!gacha) continue;
        std::vector<unsigned> pickups = pickupsAt(key, now);
        std::erase_if(pickups, [&](unsigned id) { return monsters.find(id).name.empty(); });
        pages.push_back({*gacha, isFileName(file) ? file : "", std::move(pickups)});
    }
    return pages;
}
