#include "GameLibs/Core/DefineString.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "engine/Files.h"
#include "engine/Log.h"

namespace {

constexpr std::array kFileNames{"def_general.txt", "def_popup.txt", "def_contient.txt",
                                "def_opening.txt", "def_serif.txt"};

}  // namespace

const DefineString& DefineString::getInstance()
{
    static const auto* const texts = new DefineString;
    return *texts;
}

DefineString::DefineString()
{
    for (std::size_t table = 0; table < _tables.size(); ++table) {
        const auto content = engine::files::readResource(kFileNames[table]);
        if (!content) engine::warn("%s not found!", kFileNames[table]);
        const std::string lines = content.value_or("");
        for (const std::string_view line : CPPMyStd::split(lines, "\n")) {
            if (line.empty()) continue;
            const auto fields = CPPMyStd::split(line, "\t");
            const std::string text(fields.size() > 1 ? fields[1] : std::string_view());
            _tables[table].try_emplace(std::string(fields[0]),
                                       CPPMyStd::strReplace(text, "#n", "\n"));
        }
    }
}

const std::string& DefineString::getDefineString(Table table, std::string_view key) const
{
    static const std::string kNone;
    const auto& texts = _tables[table];
    const auto text = texts.find(key);
    if (text != texts.end()) return text->second;
    engine::logMissing("No text " + std::string(key) + " in " + kFileNames[table]);
    return kNone;
}
