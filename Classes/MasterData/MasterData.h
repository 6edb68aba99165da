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

// All that is the same for every player: master.areas.find(id).name. The server sends the tables
// whenever they are needed; the device keeps none.
class MasterData
{
public:
    // Made at first use; the root layer drops it, and the next use makes a fresh one.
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

    // --- What there is to collect, and what becomes of it

    CharacterMaster monsters;
    MonsterExpTable monsterExp;
    EvolveMaster evolutions;
    ItemMaster items;
    BlendMaster blends;
    ShopMaster shop;
    SoulShopMaster soulShop;
    TitleMaster titles;
    AvatarMaster avatars;

    // --- What can be done in a battle

    SkillMaster skills;
    UrSkillMaster urSkills;
    CommandMaster commands;
    ActionMaster actions;

    // --- How it looks

    MotionMaster motions;
    EffectMaster effects;

    // --- What levels bring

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

    // --- Loading. Each check is made once a frame, and true when all is in.

    // What comes with the application: talks, motions and effects.
    void loadFiles();
    // Everything else that the game needs from its start.
    void create();
    // `scale` when all is in, 0 before.
    int checkComplete(int scale);
    // What the union's screens and the results of a battle need afresh.
    void startUnionSceneLoad();
    void startBattleSceneLoad();

    // Some tables of one shelf together, in one answer.
    void masterSelectLoadBroadcast(const std::vector<MasterRows*>& tables);
    bool checkMasterSelectLoadBroadcast();

    // Some tables one after the other.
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
    std::map<std::string, Broadcast> _broadcasts;  // on their way, by tag
};
