#pragma once

#include <deque>
#include <optional>

#include "Classes/Adventure/Departure/EntryProtocol.h"
#include "Classes/Adventure/Departure/StageBonusEffect.h"
#include "Classes/Adventure/EventAdventure/EventNotices.h"
#include "GameLibs/Common/Summon/NewMonsters.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/SubScene.h"
#include "engine/ProgressBar.h"

// The loading screen between the start check and the battle. While its gauge fills, the server
// fixes the run and takes the action points. A still picture of the battle with the dungeon's name
// follows. An ended event or too few action points lead back to a list.
class DungeonEntry : public SubScene
{
public:
    void init() override;
    void proc() override;
    void leave() override;
    bool touchBegan(const engine::Touch& touch) override;

private:
    // The server's code for a cost that the player can't pay.
    static constexpr char kTooFewPoints[] = "SERVER_RETURN_CODE_ACTPT_ERROR";

    // One exchange with the server.
    struct Step
    {
        std::function<void()> send;  // may be empty
        std::function<bool()> poll;  // true: go on with the next step
        int loadingEnd = 0;          // the gauge may then rise to this percentage
    };

    void planSteps();
    void planEntry();
    void planQuestTalks();
    void planUnions();
    void planSetting(Setting kind, int loadingEnd = 0);
    void planTable(ServerTable& table);
    void takeStep();
    bool checkEventIsOn();
    void connectDungeonEntry();
    bool checkConnectDungeonEntry();
    void connectUseActpt();
    bool checkConnectUseActpt();

    void viewEventEndPopUp();
    void viewShortagePopUp();
    void turnBack(Place list);

    void addLoadingDisplay();
    void setLoadingEnd(int percent) { _loadingEnd = std::max(_loadingEnd, percent); }
    void fillGauge();

    void dungeonEntry();
    void addTitles();
    void changeScene() { openScreen(place::kBattle); }

    UserAdventureData& _run = _user.adventure.adventureData;
    // Known once _useActpt is sent.
    int _cost = 0;            // action points
    std::time_t _paidAt = 0;  // the server's time

    std::deque<Step> _steps;
    bool _isSent = false;      // the request of _steps.front()
    bool _isStopped = false;   // by a popup that leads back
    bool _isRunFixed = false;  // by the reply to _entry
    bool _isPaid = false;      // as _useActpt's reply says
    Exchange _entry{Request{.path = "/user_adventure_result/entry.php",
                            .tag = "DungeonEntry",
                            .reply = Content::such(isWholeEntry),
                            .handles = {kEventEnded, kTooFewPoints},
                            .acts = true}};
    Exchange _useActpt{Request{.path = "/user_adventure_result/use_actpt.php",
                               .tag = "UseActpt",
                               .reply = Content::values(2),
                               .handles = {kTooFewPoints},
                               .pays = true}};

    NewMonsters _newMonsters;

    engine::Node* _loading = nullptr;
    engine::ProgressBar* _gauge = nullptr;
    int _loadingEnd = 0;     // percent
    int _loadedPercent = 0;  // follows _loadingEnd by one a frame
    bool _isPreviewShown = false;
    std::optional<StageBonusEffect> _bonus;
};
