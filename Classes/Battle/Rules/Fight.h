#pragma once

#include <optional>

#include "Classes/Battle/Rules/BossSpecials.h"
#include "Classes/Battle/Rules/EnemyActions.h"
#include "Classes/Battle/Rules/Field.h"
#include "Classes/Battle/Rules/State.h"

namespace battle {

// A run's fighting, stage by stage:
//
//     fight.beginStage(0);
//     fight.start();
//     while (isFighting(fight.state())) show(fight.step(signals));  // until BattleWin or GameOver
//
// The screen hands in Signals, and shows the returned Events. Fingers come in between steps.
class Fight
{
public:
    Fight(Lineup lineup, Draw draw);
    // Goes on from a save, in place of full hit points.
    void resume(const BattleCondition& condition, const EnemyCounters& counters);

    // --- From stage to stage

    // Stages count from 0.
    void beginStage(int index);
    void start();
    // After BattleWin: ends the stage's ailments and the enemy's effects, and heals by skill.
    void endStage();
    // After GameOver: ends the party's effects, and returns whether a skill will revive the party.
    bool fall();
    // Frees the fallen party of its ailments.
    void cure();
    // Restores both parties' hit points. The fight goes on with restart().
    void revive();
    void restart();
    void giveUp() { _field.condition.gaveUp = 1; }

    // Call it between the fights too, for drinks still land then. Returns the events since the last
    // step.
    Events step(const Signals& signals);

    // --- Fingers

    void press(int member);
    void release();
    void slideOff();
    // In the timing game, on the dodge's button or on the rush's.
    void tap();
    bool canChangeParty() const;
    void senderMemberChangeStart();

    // --- Lasting state, which the screen reads each frame

    State state() const { return _state; }
    const Field& field() const { return _field; }
    const BattleCondition& condition() const { return _field.condition; }
    int selectedButton() const { return _selected; }
    // Null outside of the timing game.
    const TimingGame* timingGame() const;
    std::optional<ActionGame> actionGame() const;
    // After BattleWin: the blast of the hero's bean has thrown the enemies down.
    bool enemyDownByBean() const { return _enemyDownByBean; }
    // While an enemy's action or an ultimate skill is shown, nobody spars.
    bool isBeatStopped() const
    {
        return _state == State::Special && _special.kind != Special::Hero;
    }

    // --- Debugging: only tests call these

    void debugEnemyKill();
    void debugPlayerKill();
    void debugPlayerInvincible() { _field.invincible = !_field.invincible; }

private:
    // The user and the progress of the state Special.
    struct Special
    {
        enum Kind { EnemyAction, Ultimate, Hero };
        enum Phase { Opening, CutIn, Flash, Game, Result, Fading };

        Kind kind = Hero;
        int user = kHero;
        Phase phase = Opening;
        int counter = 0;  // steps
        Delay delay;
        // Of an ultimate skill
        std::size_t presentation = 0;  // index in the skill's list
        bool betweenPresentations = false;
        bool effectDone = false;
    };
    struct Dodge
    {
        BossSpecials::Blow blow;
        int bossSpecialWindow = 0;  // steps left for the tap
        bool dodged = false;
        bool landed = false;
    };
    struct Rush
    {
        enum Phase { Done, Armed, CutIn, Game, Result };

        Phase phase = Done;
        int rollDelay = 0;  // the rush starts below this percentage of the enemy's hit points
        Delay cutIn;
        float rapidHitGauge = 0;  // 0 to 100
    };

    // Fight.cpp
    void enter(State state);
    void playScene(const Cue& cue) { _field.tell(event::Scene{cue}); }
    void runState(bool firstStep, const Signals& signals);
    void battleSceneBattleRestart(bool firstStep, const Signals& signals);
    void beginMain();
    void battleSceneBattleMain(const Signals& signals);
    void lookForInterruption();
    void ardySpecialUpdate();
    bool settle(Outcome outcome);
    void memberChangeForcing();
    void battleSceneMemberChange(bool firstStep, const Signals& signals);
    void partyChange();

    // Specials.cpp
    void specialButton(Special::Kind kind, int user);
    void fire(int member);
    void startEnemyAction(EnemyAction action);
    void battleSceneSpecial(const Signals& signals);
    void returnToMain();
    void enemySpecial();
    void openEnemyCutIn();
    void enemyEffectStart();
    void ultraSpecial();
    void effectStart();
    void effectEndCheck();
    void normalTypeSpecial(const Signals& signals);
    void stepTimingGame();
    void throwBean();
    void battleSceneSpecialEnd(bool firstStep, const Signals& signals);

    // ActionGames.cpp
    void battleSceneBossSpecial(bool firstStep, const Signals& signals);
    void landBossSpecial();
    bool rollActionUpdate() const;
    void battleSceneHitRepeatedlyAction(bool firstStep, const Signals& signals);
    void stepRush();
    void hitRepeatedSuccess();
    void hitRepeatedFailure();
    void endRush(Animation scene, event::ActionResult result);
    void tapActionGame();

    Field _field;
    State _state = State::Entry;
    bool _stateEntered = false;  // the state's first step is still to run
    bool _enemyHpLoaded = false;

    int _selected = kNobody;
    bool _speedUp = false;
    bool _beanHit = false;
    bool _enemyDownByBean = false;
    float _reviveRatio = 1;

    Delay _changePause;                        // no change of party just after a special
    State _previousState = State::BattleMain;  // follows the member change
    bool _forcedMemberChange = false;

    Special _special;
    TimingGame _timingGame;
    int _notedPresentation = 0;  // of the last ultimate skill
    EnemyAction _enemyAction;    // the enemy's last action
    Delay _enemyEffect;          // until that action's effect, which may outlast the state Special

    BossSpecials _bossSpecials;
    Dodge _dodge;
    Rush _rush;
};

}  // namespace battle
