#pragma once

#include <atomic>
#include <ctime>
#include <mutex>
#include <set>

#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/GameData/Campaign.h"
#include "GameLibs/GameData/EventAdventure.h"
#include "GameLibs/GameData/EventArchive.h"
#include "GameLibs/GameData/FooterButton.h"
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

    // Called when the player returns to the game from another application.
    void comeBack();

    // --- Scenes

    // The part of the screen that goes dark during a change of scene.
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
    std::set<FooterButton> footerEmphasis;  // the buttons with a pulsing light
    std::set<FooterButton> footerHands;     // the buttons at which a hand points
    int screenKind;                         // 0: 1136 pixels tall, 1: others, 2: up to 320 pixels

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

    // Starts buying a product, 1 to 8. The shared popup keeps the purchase result.
    void buy(int product) { productWanted = product; }
    int productWanted = 0;
    // The stone product whose purchase bonus the player hasn't been told of yet; 0: none.
    int bonusProduct = 0;

    // --- Time: the server's, or the device's until the server has sent its own

    void getServerTime();
    bool checkServerTimeRequestData();
    std::time_t getSystemTime() const;
    bool serverTimePending = false;

    // --- Data of the whole game

    // Starts loading the game-wide data. checkRequestData() advances by a step when it can, and
    // returns the progress from 0 to `scale`. For the loader's thread.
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

    // The cost in stones of recovering action points (kind 0) or reviving a party (1), for a player
    // who has had `freeHeals` free recoveries.
    unsigned getStoneNum(int kind, int freeHeals) const;

private:
    bool _requestsOpen = true;
    std::mutex _timeMutex;  // the main thread asks again while the loader still waits
    Exchange _time{"/system/time.php", "ServerTime"};
    std::atomic<std::time_t> _serverAhead = 0;  // of the device
    int _loadStep = 0;
};
