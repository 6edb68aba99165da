#include "Classes/csvData/HelpMaster.h"

#include <map>
#include <utility>

#include "GameLibs/Core/Reply.h"
#include "engine/Files.h"

namespace {

std::map<std::string, HelpMaster::HelpData> loadedPages;  // by file name

}  // namespace

std::optional<HelpMaster::HelpData> HelpMaster::makeData(const std::string& name)
{
    const auto content = engine::files::readResource(name);
    if (!content) return std::nullopt;  // no fault: a missing page ends a list
    const Row lines(*content, "\n");
    HelpData page{
        .restricted = lines.number(0) != 0, .title = std::string(lines.text(1)), .body = {}};
    for (std::size_t i = 2; i < lines.size(); ++i) {
        page.body.emplace_back(lines.text(i));
    }
    return page;
}

const HelpMaster::HelpData* HelpMaster::load(const std::string& name)
{
    if (const auto known = loadedPages.find(name); known != loadedPages.end())
        return &known->second;
    auto page = makeData(name);
    return page ? &(loadedPages[name] = std::move(*page)) : nullptr;
}

void HelpMaster::release(const std::string& name)
{
    loadedPages.erase(name);
}

void HelpMaster::releaseAll()
{
    loadedPages.clear();
}
