#pragma once

#include <atomic>
#include <ctime>
#include <map>
#include <mutex>

#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/GameData/Campaign.h"
#include "GameLibs/GameData/EventAdventure.h"
#include "GameLibs/GameData/EventArchive.h"
#include "GameLibs/GameData/Infomation.h"
#include "GameLibs/GameData/SettingData.h"
#include "GameLibs/GameData/SettlementData.h"

// What screens tell each other and the root layer between frames: the scene to show next, what
// stands around it, the time of the server, a running purchase; and the game-wide data that the
// server has sent.
class GameData
{
public:
    // Made at first use; the root layer drops it, and the next use makes a fresh one.
    static GameData& getInstance();
    static void delInstance();

    GameData();
    ~GameData();

    // The player comes back to the game from somewhere else on the phone.
    void comeBack();

    // --- Scenes

    struct Place
    {
        int scene = 0;
        int subScreen = 0;
        bool operator==(const Place&) const = default;
    };
    static constexpr Place kTitle{-2, 0};
    static constexpr Place kOpening{-1, 0};
    static constexpr Place kBattle{1, 8};
    static constexpr Place kNaming{3, 14};
    static constexpr Place kStamp{3, 21};
    static constexpr Place kMarket{4, 0};
    static constexpr Place kStatus{5, 0};
    static constexpr Place kHome{7, 0};

    // What goes dark while a scene gives way to the next.
    enum class Mask {
        List,         // between footer and stage
        Screen,       // stage and list
        BelowStage,   // list and footer
        BelowBattle,  // all below the tall stage of a battle
        All,
        None  // the next scene is there at once
    };

    // Asks for another scene; only the first wish before a change counts. False when nothing comes
    // of it: a change is under way, or the player is there already.
    bool requestScene(Place place);
    bool requestScene(Place place, Mask mask);
    // Leaves for the title, where the player is told that another device uses the account.
    void lockOut();
    // Hides the stage behind its curtain, so that a screen can go on within its scene. Once the
    // stage says that it's closed, the screen changes what it wants and opens it again.
    void closeCurtain() { curtainWanted = true; }

    Place requested;  // mirrors the shown one while requests are open
    Place previous;
    bool requestsOpen = true;
    Mask mask = Mask::List;
    bool curtainWanted = false;
    bool loading = false;          // the start-up load runs, and no wish is heard
    bool loadingFinished = false;  // of the tables without which a scene couldn't open
    bool adventureVisited = false;
    bool storyReplay = false;  // started from the picture book, where it returns to

    // --- Around the scene

    bool headerWanted = true;
    bool footerWanted = true;
    bool footerButtonsEnabled = true;
    std::map<int, int> footerEmphasis;  // button to mark
    std::map<int, int> footerHands;     // button to hand
    int screenKind;                     // 0: 1136 pixels tall, 1: others, 2: up to 320 pixels

    // --- What one screen raises for another

    bool panelMissionAchieved = false;
    int panelMission = 0;
    bool loginStampPending = false;
    bool battlePause = false;  // the battle offers to retire: the player was away
    bool phonePaused = false;  // the battle lets go of what is pressed
    bool summonBadge = false;
    bool openEventList = false;
    bool backKey = false;
    bool homePopupsShown = false;
    int selectedPresent = 0;
    int battleRevival = 0;
    bool otherDevice = false;  // the account is in use on another device

    static constexpr int kRefreshAdventure = 0x02;
    static constexpr int kRefreshLand = 0x08;
    static constexpr int kRefreshStatus = 0x20;
    static constexpr int kRefreshAll = 255;
    int refresh = kRefreshAll;
    bool returned = false;  // to the foreground, in this frame

    // --- The store

    // Begins to buy a product, 1 to 8. The shared popup keeps what comes of it.
    void buy(int product) { productWanted = product; }
    int productWanted = 0;
    // Of stones, that brings something on top which the player hasn't been told yet; 0: none.
    int bonusProduct = 0;

    // --- Time. Until the server has told, the device's.

    void getServerTime();
    bool checkServerTimeRequestData();
    std::time_t getSystemTime() const;
    bool serverTimePending = false;

    // --- Data of the whole game

    // Begins to load it. checkRequestData() goes on by a step when it can, and answers how far it
    // has come, of `scale`. For the loader's thread.
    void httpConnect();
    int checkRequestData(int scale);

    SettingData settings;
    Infomation notices;
    Campaign campaigns;
    SettlementData settlement;
    EventAdventure events;
    EventArchive allEvents;

    // Is there a campaign for an event where the player can go now; or for any area that is open
    // and cleared with its last dungeon?
    bool getEventCampaignFlg(const UserData& user) const;
    bool getAdventureCampaignFlg(const UserData& user) const;

    // What recovering action points (0) or reviving a party (1) costs a player who has recovered
    // for nothing so often.
    unsigned getStoneNum(int kind, int freeHeals) const;

private:
    std::mutex _timeMutex;  // the main thread asks again while the loader still waits
    Exchange _time{"/system/time.php", "ServerTime"};
    std::atomic<std::time_t> _serverAhead = 0;  // of the device
    int _loadStep = 0;
};
