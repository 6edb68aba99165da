#include "Classes/csvData/DialogMaster.h"

#include <string>

#include "Classes/MasterData/MasterRows.h"
#include "GameLibs/GameData/Records.h"
#include "engine/Files.h"
#include "engine/Log.h"

namespace {

// The stem of the files' names, by DialogMaster::Kind.
constexpr std::array kNames{"dialogBoss",    "dialogDungeonClear", "dialogHero",
                            "dialogLevelUp", "dialogSpecial",      "dialogTutorial"};

std::string readFile(const std::string& name)
{
    const auto content = engine::files::readResource(name);
    if (!content) engine::logMissing("No talk " + name);
    return content.value_or("");
}

DialogMaster::Talk readTalk(const std::string& name)
{
    engine::log("名前:%s", name.c_str());
    DialogMaster::Talk talk;
    const std::string content = readFile(name);
    for (const Row& line : masterRows(content)) {
        talk.push_back({
            .speaker = line.number(1),
            .display = line.number(2),
            .text = line.lines(3),
            .expression = line.number(4),
        });
    }
    return talk;
}

}  // namespace

void DialogMaster::createBossDialog()
{
    for (std::size_t kind = 0; kind < kNames.size(); ++kind) {
        const std::string name = kNames[kind];
        const std::string content = readFile(name + "IDList.txt");
        const Row list(content, "\n");
        _talks[kind].clear();
        for (std::size_t i = 0; i < list.size(); ++i) {
            if (list.number(i) <= 0) continue;
            _talks[kind][list.id(i)] = readTalk(name + std::string(list.text(i)) + ".txt");
        }
    }
}

const DialogMaster::Talk& DialogMaster::find(Kind kind, unsigned id) const
{
    return valueAt(_talks[kind], id);
}
