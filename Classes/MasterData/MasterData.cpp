#include "Classes/MasterData/MasterData.h"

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

// One section for each table; those that the reply doesn't reach keep their content.
void takeSections(const Reply& reply, const std::vector<MasterRows*>& tables)
{
    const Row sections = reply.list(1, "\n-\n");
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
    motions.load();
    effects.load();
}

void MasterData::create()
{
    masterSelectLoadBroadcast({&areas, &dungeons, &blends, &continents, &monsterExp, &skills});
    masterSelectLoadBroadcast({&titles, &avatars, &urSkills, &commands, &monstersQuests, &items});
    masterSelectLoadBroadcast({&monsters});
    // In the order of their numbers.
    masterSelectLoadBroadcast({&experience, &extensions[3], &extensions[0], &extensions[1],
                               &extensions[2], &extensions[4]});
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

void MasterData::masterSelectLoadBroadcast(const std::vector<MasterRows*>& tables)
{
    if (tables.empty()) return;
    const std::string& shelf = tables.front()->shelf();
    const std::string list = CPPMyStd::join(std::views::transform(tables, &MasterRows::number));
    const std::string tag = shelf + "Broadcast" + list;
    Broadcast broadcast{Exchange("/csv/" + shelf + "_broadcast.php", tag), tables};
    broadcast.exchange.ask("&" + shelf + "_no=" + list);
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
