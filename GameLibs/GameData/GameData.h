#pragma once

#include <atomic>
#include <ctime>
#include <map>
#include <mutex>

#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/GameData/Campaign.h"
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
    static constexpr Place kBattle{1, 8};

    // Asks for another scene. Only the first wish before a change counts.
    void requestScene(Place place);
    // Leaves for the title, where the player is told that another device uses the account.
    void lockOut();

    Place requested;  // mirrors the shown one while requests are open
    Place previous;
    bool requestsOpen = true;
    bool sceneInstalled = true;  // cleared for a change without a fade
    bool loading = false;        // the start-up load runs, and no wish is heard
    bool loadingFinished = false;
    bool adventureVisited = false;
    bool storyReplay = false;  // started from the picture book, where it returns to

    int fadePhase = 0;
    int mask = 0;  // of five, for the next fade
    bool curtainWanted = false;

    // --- Around the scene

    bool headerWanted = true;
    bool presentationWanted = true;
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

    int purchaseState = 0;
    int purchaseProduct = 0;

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

    // What recovering action points (0) or reviving a party (1) costs a player who has recovered
    // for nothing so often.
    unsigned getStoneNum(int kind, int freeHeals) const;

private:
    std::mutex _timeMutex;  // the main thread asks again while the loader still waits
    Exchange _time{"/system/time.php", "ServerTime"};
    std::atomic<std::time_t> _serverAhead = 0;  // of the device
    int _loadStep = 0;
};
