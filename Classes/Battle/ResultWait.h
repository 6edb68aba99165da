#pragma once

#include <ctime>

#include "Classes/Battle/RunFiles.h"
#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/GameData/Place.h"
#include "engine/Call.h"
#include "engine/Node.h"

class Connecting;
class GameData;
class UserData;
struct UserAdventureData;

// The end of a run, behind the connecting popup: reports the clear, credits the player, and reloads
// all that the run has changed. The battle adds one to its screen, and `done` gets the result
// screen to open. The masters and settings are replaced meanwhile.
class ResultWait : public engine::Node
{
public:
    ResultWait(const RunProgress& progress, engine::Call<Place> done);

    // --- The battle's other requests

    // Counts a game over on the server. No screen waits for the reply.
    static void connectGameOverCount();
    // The request for a revival that is paid with this item, or with a stone for 0.
    static Request connectContinue(unsigned revivalItemId);
    // Settles a run from which the player has retired. Returns the list to go back to.
    static Place retireSceneChangeWiat(const RunProgress& progress);

private:
    void connect();
    void awaitClear(Connecting& wait);
    void awaitEventProgress(Connecting& wait);
    void connectClear();
    bool checkConnectClear();
    void collectTreasures();
    void credit();
    void freeFourthPlaces();

    void recoverActionPoints();
    void addGuestReward() const;
    void queueDialogues();
    void resultSceneChangeWait();

    bool gaveUp() const { return _progress.condition.gaveUp != 0; }

    UserData& _user;
    GameData& _game;
    UserAdventureData& _run;
    const RunProgress _progress;
    const engine::Call<Place> _done;

    Exchange _clear{{.path = "/user_adventure_result/clear.php",
                     .tag = "DungeonClear",
                     .reply = Content::values(3),
                     .handles = {"SERVER_RETURN_CODE_ALREADY_DUNGEON_CLEAR_ERROR"},
                     .ignoresCommonProcessing = true,
                     .pays = true}};
    bool _clearedBefore = false;  // the player's record may hold the run's gains already
    int _stonesBefore = 0;
    int _goldTotal = 0;   // in the run's boxes
    int _stoneTotal = 0;  // likewise
    std::time_t _resultServerTime = 0;
};
