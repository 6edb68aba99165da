#include "Classes/csvData/EffectMaster.h"

#include "GameLibs/Core/Reply.h"
#include "engine/Files.h"

namespace {

// The columns: a remark, the cells in a row, "width_height" in pixels, then "frame_cell" for each
// change of the picture.
EffectData readEffect(const Row& line)
{
    constexpr std::size_t kFirstChange = 3;
    const Row size = line.list(2, "_");
    EffectData effect{
        .columns = line.number(1),
        .cellSize = {static_cast<float>(size.number(0) / 2),
                     static_cast<float>(size.number(1) / 2)},
        .changes = {},
    };
    for (std::size_t i = kFirstChange; i < line.size(); ++i) {
        const Row change = line.list(i, "_");
        effect.changes.push_back({.frame = change.number(0), .cell = change.number(1)});
    }
    return effect;
}

}  // namespace

void EffectMaster::create()
{
    const std::string content = engine::files::readResource("effectFrameList.txt").value_or("");
    const Row lines(content, "\n");
    _effects.clear();
    for (std::size_t i = 0; i < lines.size(); ++i) {
        _effects.push_back(readEffect(lines.list(i, "\t")));
    }
}

const EffectData& EffectMaster::find(std::size_t id) const
{
    static const EffectData none;
    return id < _effects.size() ? _effects[id] : none;
}
