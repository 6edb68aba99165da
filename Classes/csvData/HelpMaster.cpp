#include "Classes/csvData/HelpMaster.h"

#include "GameLibs/Core/Reply.h"
#include "engine/Files.h"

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
