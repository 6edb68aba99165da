#include "Classes/Story/Script.h"

#include <algorithm>
#include <iterator>

namespace story {

const std::vector<Script>& allScripts()
{
    static const std::vector<Script> scripts = [] {
        std::vector<Script> all;
        for (const auto chapter : {chapter1, chapter2, chapter3, chapter4}) {
            std::ranges::move(chapter(), std::back_inserter(all));
        }
        return all;
    }();
    return scripts;
}

const Script* findScript(Place place)
{
    const auto script = std::ranges::find(allScripts(), place, &Script::place);
    return script == allScripts().end() ? nullptr : &*script;
}

std::string messagePicture(const Script& script, int page, int index)
{
    return "message" + script.stem + "_" + std::to_string(page) + "_" + std::to_string(index) +
           ".png";
}

}  // namespace story
