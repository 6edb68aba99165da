#pragma once

#include <array>
#include <cstddef>
#include <map>
#include <string>
#include <vector>

#include "Classes/MasterData/ActionMaster.h"
#include "Classes/MasterData/AreaMaster.h"
#include "Classes/MasterData/AvatarMaster.h"
#include "Classes/MasterData/BlendMaster.h"
#include "Classes/MasterData/CharacterMaster.h"
#include "Classes/MasterData/CommandMaster.h"
#include "Classes/MasterData/ContinentMaster.h"
#include "Classes/MasterData/DialogSubMaster.h"
#include "Classes/MasterData/DungeonMaster.h"
#include "Classes/MasterData/EvolveMaster.h"
#include "Classes/MasterData/ItemMaster.h"
#include "Classes/MasterData/LevelMasters.h"
#include "Classes/MasterData/MonsterExpTable.h"
#include "Classes/MasterData/MonstersQuestMaster.h"
#include "Classes/MasterData/ShopMaster.h"
#include "Classes/MasterData/SkillMaster.h"
#include "Classes/MasterData/SoulShopMaster.h"
#include "Classes/MasterData/TitleMaster.h"
#include "Classes/MasterData/UrSkillMaster.h"
#include "Classes/csvData/DialogMaster.h"
#include "Classes/csvData/EffectMaster.h"
#include "Classes/csvData/MotionMaster.h"
#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/GameData/LoadQueue.h"

// The tables that are the same for every player: master.areas.find(id).name. They are loaded from
// the server and never saved on the device.
class MasterData
{
public:
    // Created on first use. The root layer deletes it on the way to the title.
    static MasterData& getInstance();
    static void delInstance();

    MasterData();
    ~MasterData();

    // --- The adventure's world

    ContinentMaster continents;
    AreaMaster areas;
    DungeonMaster dungeons;
    MonstersQuestMaster monstersQuests;
    DialogMaster dialogues;
    DialogSubMaster dialogueTitles;

    // --- Monsters, items, recipes and shops

    CharacterMaster monsters;
    MonsterExpTable monsterExp;
    EvolveMaster evolutions;
    ItemMaster items;
    BlendMaster blends;
    ShopMaster shop;
    SoulShopMaster soulShop;
    TitleMaster titles;
    AvatarMaster avatars;

    // The experience that a monster needs at a level to reach the next; 0 beyond the table.
    int monsterExpNeeded(unsigned monsterId, int level) const;

    // --- Skills and actions in a battle

    SkillMaster skills;
    UrSkillMaster urSkills;
    CommandMaster commands;
    ActionMaster actions;

    // --- Animations

    MotionMaster motions;
    EffectMaster effects;

    // --- Levels of the player and of the extensions

    ExperienceMaster experience;
    std::array<ExtensionMaster, kExtensions> extensions{{
        {"MakeExtension", 3},
        {"MonsterExtension", 4},
        {"ShortenExtension", 5},
        {"GaugeExtension", 2},
        {"UnionExtension", 7},
    }};
    const ExtensionMaster& extension(ExtensionKind kind) const
    {
        return extensions[static_cast<std::size_t>(kind)];
    }

    // --- Loading. Poll a check once a frame; it is true when the tables are loaded.

    // Reads the tables that come with the application: talks, motions and effects.
    void loadFiles();
    // Starts loading the server's tables that the game needs from its start.
    void create();
    // Returns `scale` when create()'s tables are loaded, 0 before.
    int checkComplete(int scale);
    // Reload the tables for the union's screens, and for the results of a battle.
    void startUnionSceneLoad();
    void startBattleSceneLoad();

    // Loads several tables of the same script() with one request.
    void masterSelectLoadBroadcast(const std::vector<MasterRows*>& tables);
    bool checkMasterSelectLoadBroadcast();

    // For masterSelectLoadStart(): all tables of the script "master" but the shop. Only for tests.
    LoadQueue::Tables allTables();
    // Loads tables one after the other.
    void masterSelectLoadStart(const LoadQueue::Tables& tables,
                               bool ignoresCommonProcessing = false)
    {
        _queue.start(tables, ignoresCommonProcessing);
    }
    bool isEndMasterSelectLoad() { return _queue.check(); }

private:
    struct Broadcast
    {
        Exchange exchange;
        std::vector<MasterRows*> tables;
    };

    LoadQueue _queue;
    std::map<std::string, Broadcast> _broadcasts;  // those whose reply is awaited, by tag
};
