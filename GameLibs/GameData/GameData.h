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
#include "GameLibs/GameData/Holders.h"
#include "GameLibs/GameData/Infomation.h"
#include "GameLibs/GameData/Place.h"
#include "GameLibs/GameData/SettingData.h"
#include "GameLibs/GameData/SettlementData.h"

// The two actions that the game itself sets a price in stones for.
enum class StoneUse { Heal, Revival };

// The game-wide state: the scene to show next, header and footer, the server's time, a running
// purchase, and the settings, campaigns and events that the server has sent. State that only one
// area's screens share belongs in that area's host (Scene.h), not here.
class GameData
{
public:
    // Created on first use. The root layer deletes it on the way to the title.
    static GameData& getInstance();
    static void delInstance();

    GameData();
    ~GameData();

    // Called when the player returns to the game from another application.
    void comeBack();

    // --- Scenes

    // The part of the screen that goes dark during a change of scene.
    enum class Mask {
        List,        // between footer and stage
        Screen,      // stage and list
        BelowStage,  // list and footer
        All,
        None  // the scenes are swapped at once
    };

    // Asks for a screen of another area; only the first request before a change counts. Returns
    // false when a change is under way, or the player is there already.
    bool requestScene(Place place);
    bool requestScene(Place place, Mask mask);
    // Leaves for the title, where the player is told that another device uses the account.
    void lockOut();
    // Closes the stage's curtain and darkens the screen below it, without a change of area. Screens
    // call SubScene::inDarkness(), which opens the curtain again.
    void closeCurtain() { curtainWanted = true; }

    // False from a successful requestScene() until the scenes have been swapped. A screen that
    // wants to keep the player from leaving calls lockFooter().
    bool requestsOpen() const { return _requestsOpen; }
    // Called by SceneSwitch when it swaps the scenes.
    void reopenRequests() { _requestsOpen = true; }

    Place requested;  // the wanted screen; while requests are open, the shown one
    Place previous;   // the screen from which the last request came
    Mask mask = Mask::List;
    bool curtainWanted = false;
    bool loading = false;          // the start-up load runs, and scene requests are ignored
    bool loadingFinished = false;  // a loading scene has loaded the tables of the wanted scene
    bool storyReplay = false;      // the story was started from the picture book, and returns there

    // --- Around the scene

    // Each of these holds until the holder is destroyed: a screen, or a node of it.
    void hideHeader(const engine::Object* holder) { _headerHidden.add(holder); }
    void hideFooter(const engine::Object* holder) { _footerHidden.add(holder); }
    // Takes presses from the footer's buttons, also until unlockFooter().
    void lockFooter(const engine::Object* holder) { _footerLocked.add(holder); }
    void unlockFooter(const engine::Object* holder) { _footerLocked.remove(holder); }
    bool isHeaderHidden() const { return _headerHidden.any(); }
    bool isFooterHidden() const { return _footerHidden.any(); }
    bool isFooterLocked() const { return _footerLocked.any() || isFooterHidden(); }

    std::set<FooterButton> footerEmphasis;  // the buttons with a pulsing light
    std::set<FooterButton> footerHands;     // the buttons at which a hand points

    // --- Flags that one area sets for another

    bool panelMissionAchieved = false;
    int panelMission = 0;  // the mission just achieved
    int panelPrize = 0;    // the number of missions done whose prize the board has yet to show
    bool loginStampPending = false;  // the root layer is to open the stamp card, if a stamp is due
    bool phonePaused = false;  // the phone has paused the game, so the battle releases its buttons
    bool extraEventsTab = false;   // the list of events opens on its extra tab
    bool homePopupsShown = false;  // home has shown its campaign pages and notices once
    bool otherDevice = false;      // the account is in use on another device

    // The bits of `refreshFlags`: the area reloads its tables at the next visit.
    static constexpr int kRefreshAdventure = 0x02;
    static constexpr int kRefreshLand = 0x08;
    static constexpr int kRefreshStatus = 0x20;
    static constexpr int kRefreshAll = 0xff;
    int refreshFlags = kRefreshAll;
    bool foregroundFrame = false;  // true for one frame after the return to the foreground

    // --- The store

    // Starts buying a product, 1 to 8. The shared popup keeps the purchase result.
    void buy(int product) { productWanted = product; }
    int productWanted = 0;  // 0 again once the purchase has ended
    // The stone product whose purchase bonus the player hasn't been told of yet; 0: none.
    int bonusProduct = 0;

    // --- Time: the server's, or the device's until the server has sent its own

    void getServerTime();
    // Returns true while no reply is awaited, even if the last one was lost.
    bool checkServerTimeRequestData();
    std::time_t getSystemTime() const;
    // False until the server has sent its time.
    bool knowsServerTime() const { return _knowsServerTime; }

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

    // True when a campaign runs in an event that is open to the player now.
    bool getEventCampaignFlg(const UserData& user) const;
    // True when a campaign runs in an ordinary area (_AreaData::kLastDungeon) that the player has
    // reached.
    bool getAdventureCampaignFlg(const UserData& user) const;

    // The price in stones for a player who has had `freeHeals` free recoveries.
    unsigned getStoneNum(StoneUse use, int freeHeals) const;

private:
    bool _requestsOpen = true;
    Holders _headerHidden;
    Holders _footerHidden;
    Holders _footerLocked;
    std::mutex _timeMutex;  // the main thread may ask for the time while the loader polls for it
    // Without a reply the game goes on with the time that it has.
    Exchange _time{{.path = "/system/time.php",
                    .tag = "ServerTime",
                    .reply = Content::values(1),
                    .dispensable = true}};
    std::atomic<std::time_t> _serverAhead = 0;  // the server's time less Clock::uptime()
    std::atomic<bool> _knowsServerTime = false;
    int _loadStep = 0;
};
