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
#include "GameLibs/GameData/Places.h"
#include "GameLibs/GameData/SettingData.h"
#include "GameLibs/GameData/SettlementData.h"

// The game-wide state: the scene to show next, header and footer, the server's time, a running
// purchase, and the settings, campaigns and events that the server has sent. State that only one
// area's screens share belongs in that area's host (Scene.h), not here.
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

    // What goes dark while a scene gives way to the next.
    enum class Mask {
        List,         // between footer and stage
        Screen,       // stage and list
        BelowStage,   // list and footer
        BelowBattle,  // all below the tall stage of a battle
        All,
        None  // the next scene is there at once
    };

    // Asks for a screen of another area; only the first request before a change counts. Returns
    // false when a change is under way, or the player is there already.
    bool requestScene(Place place);
    bool requestScene(Place place, Mask mask);
    // Leaves for the title, where the player is told that another device uses the account.
    void lockOut();
    // Closes the stage's curtain and darkens the screen, without a change of area. Once the curtain
    // is closed, the screen rearranges the stage and opens the curtain again.
    void closeCurtain() { curtainWanted = true; }

    // False from a successful requestScene() until the scenes have been swapped. A screen that
    // wants to keep the player from leaving clears `footerButtonsEnabled`.
    bool requestsOpen() const { return _requestsOpen; }
    // For SceneSwitch, when it swaps the scenes.
    void reopenRequests() { _requestsOpen = true; }

    Place requested;  // the shown screen while requests are open
    Place previous;
    Mask mask = Mask::List;
    bool curtainWanted = false;
    bool loading = false;          // the start-up load runs, and scene requests are ignored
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

    // --- Flags that one area sets for another

    bool panelMissionAchieved = false;
    int panelMission = 0;
    bool loginStampPending = false;
    bool battlePause = false;  // the battle offers to retire: the player was away
    bool phonePaused = false;  // the battle lets go of what is pressed
    bool summonBadge = false;
    bool openEventList = false;
    bool backKey = false;
    bool homePopupsShown = false;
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
    bool _requestsOpen = true;
    std::mutex _timeMutex;  // the main thread asks again while the loader still waits
    Exchange _time{"/system/time.php", "ServerTime"};
    std::atomic<std::time_t> _serverAhead = 0;  // of the device
    int _loadStep = 0;
};
