#include "Classes/MasterData/MasterData.h"

#include <algorithm>
#include <memory>
#include <ranges>
#include <utility>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"

namespace {

std::unique_ptr<MasterData>& instance()
{
    static std::unique_ptr<MasterData> instance;
    return instance;
}

// The reply has a section for each table.
Row sectionsOf(const Reply& reply)
{
    return reply.list(1, "\n-\n");
}

Content sections(const std::vector<MasterRows*>& tables)
{
    return Content::such([tables](const Reply& reply) {
        const Row sections = sectionsOf(reply);
        if (sections.size() < tables.size()) return false;
        for (std::size_t i = 0; i < tables.size(); ++i) {
            if (sections.text(i).empty() && !tables[i]->mayBeEmpty()) return false;
        }
        return true;
    });
}

void takeSections(const Reply& reply, const std::vector<MasterRows*>& tables)
{
    const Row sections = sectionsOf(reply);
    for (std::size_t i = 0; i < sections.size() && i < tables.size(); ++i) {
        tables[i]->take(sections.text(i));
    }
}

}  // namespace

// Defined here, so that files that create a MasterData needn't compile all tables.
MasterData::MasterData() = default;
MasterData::~MasterData() = default;

MasterData& MasterData::getInstance()
{
    if (!instance()) instance() = std::make_unique<MasterData>();
    return *instance();
}

void MasterData::delInstance()
{
    instance().reset();
}

int MasterData::monsterExpNeeded(unsigned monsterId, int level) const
{
    const _CharacterData& monster = monsters.find(monsterId);
    const bool isUltraRare = monster.rarity >= define("MONSTER_RARITY_TYPE_ULTRA_RARE");
    const int curve = monster.tribe() + (isUltraRare ? define("MONSTER_TYPE_MAX") : 0);
    const std::vector<int>& levels = monsterExp.find(static_cast<unsigned>(curve));
    if (level < 1 || level > std::ssize(levels)) return 0;
    return levels[static_cast<std::size_t>(level - 1)];
}

void MasterData::loadFiles()
{
    dialogues.createBossDialog();
    motions.create();
    effects.create();
}

void MasterData::create()
{
    masterSelectLoadBroadcast({&areas, &dungeons, &blends, &continents, &monsterExp, &skills});
    masterSelectLoadBroadcast({&titles, &avatars, &urSkills, &commands, &monstersQuests, &items});
    masterSelectLoadBroadcast({&monsters});
    std::vector<MasterRows*> levelTables{&experience};
    for (ExtensionMaster& table : extensions) {
        levelTables.push_back(&table);
    }
    std::ranges::sort(levelTables, {}, &MasterRows::number);
    masterSelectLoadBroadcast(levelTables);
}

void MasterData::startUnionSceneLoad()
{
    masterSelectLoadBroadcast(
        {&items, &blends, &skills, &titles, &avatars, &urSkills, &commands, &monstersQuests});
    masterSelectLoadBroadcast({&monsters});
}

void MasterData::startBattleSceneLoad()
{
    masterSelectLoadBroadcast({&areas, &dungeons, &blends, &continents, &monsterExp, &skills,
                               &titles, &avatars, &urSkills, &commands, &monstersQuests, &items});
    masterSelectLoadBroadcast({&monsters});
}

int MasterData::checkComplete(int scale)
{
    return checkMasterSelectLoadBroadcast() ? scale : 0;
}

LoadQueue::Tables MasterData::allTables()
{
    return {&areas,      &blends,   &monsters,       &monsterExp, &continents, &dungeons,
            &items,      &skills,   &titles,         &avatars,    &urSkills,   &dialogueTitles,
            &evolutions, &commands, &monstersQuests, &actions};
}

void MasterData::masterSelectLoadBroadcast(const std::vector<MasterRows*>& tables)
{
    if (tables.empty()) return;
    const std::string& script = tables.front()->script();
    const std::string list = CPPMyStd::join(std::views::transform(tables, &MasterRows::number));
    const std::string tag = (script == "csv" ? "_CsvBroadcast_" : "_MasterBroadcast_") + list;
    Broadcast broadcast{Exchange("/csv/" + script + "_broadcast.php", tag, sections(tables)),
                        tables};
    broadcast.exchange.ask("&" + script + "_no=" + list);
    _broadcasts.insert_or_assign(tag, std::move(broadcast));
}

bool MasterData::checkMasterSelectLoadBroadcast()
{
    for (auto next = _broadcasts.begin(); next != _broadcasts.end();) {
        const auto broadcast = next++;
        const auto take = [&](const Reply& reply) {
            takeSections(reply, broadcast->second.tables);
        };
        if (broadcast->second.exchange.check(take)) _broadcasts.erase(broadcast);
    }
    return _broadcasts.empty();
}
