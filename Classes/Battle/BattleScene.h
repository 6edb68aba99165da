#pragma once

#include <optional>

#include "Classes/Battle/BattleGauges.h"
#include "Classes/Battle/BattlePopups.h"
#include "Classes/Battle/BattleTalks.h"
#include "Classes/Battle/Rules/Fight.h"
#include "Classes/Battle/RunFiles.h"
#include "Classes/Battle/Show/BattleShow.h"
#include "GameLibs/SubScene.h"
#include "engine/Menu.h"

class AnimationButton;

// The screen on which all stages of a run are fought. The Fight has the rules and the BattleShow
// the pictures; this class leads from stage to stage, and takes the player's fingers.
//
//     Entry → (talk) → StageInit → BattleStart → the fight → BattleWin → StageInit …
//     … → BossEncount → BossBattleStart → (talk) → BattleStart → the fight → BattleWin
//       → DungeonClear → ResultWait
//     the fight → GameOver → Revival → the fight, or GameOver → ResultWait
class BattleScene : public SubScene
{
public:
    void init() override;
    void proc() override;
    void leave() override;

    battle::State state() const;
    battle::Fight& fight() { return *_fight; }
    int stageNo() const { return _stageNo; }

    bool touchBegan(const engine::Touch& touch) override;
    void touchMoved(const engine::Touch& touch) override;
    void touchEnded(const engine::Touch& touch) override;
    void touchCancelled(const engine::Touch& touch) override;
    void backPressed() override { _backKeyPressed = true; }

private:
    // --- BattleScene.cpp: set-up, the step, buttons, and the way out

    void getReferenceList();
    void fileLoadAfterSetting(const RunProgress& saved);
    void tutorialDiscrimination();
    void setUpStage(bool resumed);
    void createBattleLayer();
    void createRetireButton();
    void createMemberChangeButton();
    void mainProc();
    void stepFight();
    void perform(const battle::Event& event);
    void followFight();
    void followButtons();
    void pauseUpdate();
    bool canRetire() const;
    void retireButton();
    void battleSceneRetire();
    void retire();
    void toResult();
    void battleSceneResultWait();
    RunProgress progress() const;

    // --- BattleStates.cpp: the states between the fights

    void enter(battle::State state);
    void runState();
    void battleSceneEntry(bool firstStep);
    void dialogStart();
    void dialogEnd();
    void showTalk(const BattleTalk& talk, battle::State after);
    void battleSceneEventEntryDialog(bool firstStep);
    void battleSceneStageInit(bool firstStep);
    void prepareEnemy();
    void meetEnemy();
    void battleSceneBossEncount(bool firstStep);
    void battleSceneBossBattleStart();
    void battleSceneBossBattleDialog(bool firstStep);
    void battleSceneBattleStart(bool firstStep);
    void battleSceneBattleWin(bool firstStep);
    void beginBossWin();
    void celebrateBossWin();
    void lotTreasure();
    void endTreasureDirection(int kind);
    void battleSceneDungeonClear(bool firstStep);
    void battleSceneGameOver(bool firstStep);
    void offerRevival();
    void useRevivalItem();
    void giveUp();
    void battleSceneRevival(bool firstStep);
    void payRevival();

    void play(battle::Animation scene) { _show->scenes.play(scene); }
    bool isSceneDone() const { return _show->scenes.isDone(); }
    bool isBossStage() const { return _stageNo == std::ssize(_run.stageResults); }
    bool heroBattle() const { return isBossStage() && _run.bossIsHero; }
    Encounter encounter() const;
    const StageResultData& currentStage() const { return _run.stageResults[_stageNo - 1]; }
    void playDungeonMusic() const;

    UserAdventureData& _run = _user.adventure.adventureData;
    int _stageNo = 0;  // from 1
    bool _tutorialBattle = false;

    std::optional<battle::Fight> _fight;
    std::optional<BattleShow> _show;
    std::optional<BattleGauges> _gauges;
    BattlePanel* _battleLayer = nullptr;
    engine::MenuItem* _retireItem = nullptr;
    AnimationButton* _memberChangeButton = nullptr;  // null with one party
    engine::Weak<engine::Node> _overlay;             // a talk, the lesson or the area's banner
    engine::Node* _resultWait = nullptr;

    battle::State _state = battle::State::Entry;  // BattleMain stands for all of the Fight's states
    bool _stateEntered = true;                    // the state's first step is still to run
    int _stepCounter = 0;                         // steps since the state began
    enum class Retiring { No, Asked, Confirmed };
    Retiring _retiring = Retiring::No;  // interrupts any state
    bool _backKeyPressed = false;       // since the last step

    bool _autoRevive = false;    // a skill revives the party for nothing
    bool _stoneBuyOpen = false;  // stones were bought; the revival waits for their bonus popup
    bool _continueDone = false;  // the revival is paid
    RevivalOffer _revival;

    int _expTotal = 0;
    int _expStep = 0;  // the last won stage's experience
    float _expShown = 0;
    std::array<int, treasure::kBoxKinds> _treasureCounts{};
};
