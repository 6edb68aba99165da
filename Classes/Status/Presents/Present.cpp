#include "Classes/Status/Presents/Present.h"

#include <algorithm>

#include "GameLibs/Core/Reply.h"

Present Present::read(std::string_view text)
{
    const Row fields(text, ":");
    if (fields.size() < 2) return {};
    Present present{fields.number(0), fields.id(1), fields.number(2)};
    if (fields.size() > 3) present.extra1 = fields.number(3);
    if (fields.size() > 4) present.extra2 = fields.number(4);
    return present;
}

bool Present::isAmong(const Wishes& wishes) const
{
    return std::ranges::any_of(wishes, [this](const std::string& text) {
        const Present wish = read(text);
        return wish.kind == kind && wish.id == id;
    });
}
