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

private:
    static constexpr int kBattleLesson = 2;  // the player's tutorial number before the first battle

    // --- BattleScene.cpp: set-up, the step, buttons, and the way out

    void setUpFight(const std::optional<RunProgress>& saved);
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

    // --- BattleStates.cpp: what comes between the fights

    void enter(battle::State state);
    void runState();
    void battleSceneEntry(bool firstStep);
    void dialogStart();
    void talk(const BattleTalk& talk, battle::State during, battle::State after);
    void battleSceneStageInit(bool firstStep);
    void prepareEnemy();
    void meetEnemy();
    void battleSceneBossEncount(bool firstStep);
    void battleSceneBossBattleStart();
    void battleSceneBattleStart(bool firstStep);
    void battleSceneBattleWin(bool firstStep);
    void beginBossWin();
    void celebrateBossWin();
    void lotTreasure();
    void battleSceneDungeonClear(bool firstStep);
    void battleSceneGameOver(bool firstStep);
    void offerRevival();
    void useRevivalItem();
    void giveUp();
    void battleSceneRevival(bool firstStep);
    void payRevival();

    void play(battle::Animation scene) { _show->scenes.play(scene); }
    bool isSceneDone() const { return _show->scenes.isDone(); }
    bool isBossStage() const { return _stageNo == std::ssize(_stages); }
    bool isHeroBattle() const { return isBossStage() && _user.adventure.data.hero != 0; }
    Encounter encounter() const;
    const StageResultData& currentStage() const { return _stages[_stageNo - 1]; }
    void playDungeonMusic() const;

    std::vector<StageResultData> _stages;
    int _stageNo = 0;  // from 1
    bool _tutorialBattle = false;

    std::optional<battle::Fight> _fight;
    std::optional<BattleShow> _show;
    std::optional<BattleGauges> _gauges;
    BattlePanel* _panel = nullptr;
    engine::MenuItem* _retireItem = nullptr;
    AnimationButton* _memberChangeButton = nullptr;  // null with one party
    engine::Weak<engine::Node> _overlay;             // a talk, the lesson or the area's banner
    engine::Node* _resultWait = nullptr;

    battle::State _state = battle::State::Entry;  // BattleMain stands for all of the Fight's states
    bool _stateEntered = true;                    // its first step is still to run
    int _stepCounter = 0;                         // within the state
    enum class Retiring { No, Asked, Confirmed };
    Retiring _retiring = Retiring::No;  // interrupts any state

    bool _enemiesBlasted = false;  // by the hero's bean, so that they lie already
    bool _autoRevive = false;
    bool _stonesBought = false;  // for the revival, which has not begun yet
    bool _revivalPaid = false;
    RevivalOffer _revival;

    int _expTotal = 0;
    int _expStep = 0;
    float _expShown = 0;
    std::array<int, BattlePanel::kTreasureKinds> _treasureCounts{};
};
