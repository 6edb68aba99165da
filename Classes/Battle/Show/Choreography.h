#pragma once

#include <optional>
#include <vector>

#include "Classes/Battle/Rules/Animation.h"
#include "Classes/Battle/Show/Sparring.h"
#include "Classes/Battle/Show/Troupe.h"

// Moves the characters of a battle, one scene at a time. A state of the battle calls play(), and
// waits for isDone().
class Choreography
{
public:
    explicit Choreography(Troupe& troupe) : _troupe(troupe), _sparring(troupe) {}

    // The scene begins with the next step.
    void play(const battle::Cue& cue);
    void play(battle::Animation scene) { play(battle::Cue{.scene = scene}); }
    void step();
    // True from the scene's end until the next play(). The fights and the rush never end. A member
    // change hands back to the fight that it interrupted.
    bool isDone() const { return _done; }
    battle::Animation current() const { return _current; }
    bool isFighting() const { return _current == battle::Animation::BattleMain; }
    bool isAboutToBegin() const { return _entering; }

    // Set it before a MemberChange: id, slot 1 to 4 and weapon of each member that comes.
    std::vector<Cast> newcomers;

private:
    struct Script;
    // `scene` must not be None.
    static const Script& scriptOf(battle::Animation scene);
    void begin();
    void finish();
    // Everybody runs to the battle lines.
    void setBattleBasePosAll();

    // Choreography.cpp: between the fights
    void battleAnimationSceneEntry();
    void walkIn();
    void battleAnimationSceneStageInit();
    void arriveAtStage();
    void battleAnimationSceneEnemyBattleStart();
    void battleAnimationSceneBattleRestart();
    void battleAnimationSceneBattleMain();
    void spar();
    void battleAnimationSceneBattleWin();
    void battleAnimationSceneGameOver();
    void battleAnimationSceneRevival();
    void battleAnimationSceneDungeonClear();
    void battleAnimationSceneSpecialEnd();
    void battleAnimationSceneBattleMemberChange();
    void bringInParty();
    void withdrawEnemies();
    void placeNewcomers();

    // BossScenes.cpp: bosses and the rush
    void battleAnimationSceneBossInit();
    void battleAnimationSceneBossEncount();
    void meetBoss();
    void stopScrollingAtEnd();
    void battleAnimationSceneBossSpecial();
    void battleAnimationSceneBossSpecialEnd();
    void battleAnimationSceneBossDefeat();
    void battleAnimationSceneHitRepeatedlyAction();
    void clash();
    void battleAnimationSceneHitRepeatedlyActionWin();
    void battleAnimationSceneHitRepeatedlyActionLose();
    std::vector<Fighter> targetsOfBoss() const;

    Troupe& _troupe;
    Sparring _sparring;
    battle::Animation _current = battle::Animation::None;
    battle::Animation _previous = battle::Animation::None;
    battle::Cue _cue;
    bool _entering = false;
    bool _done = false;
    int _frame = 0;                         // of the scene, from 1
    int _length = 0;                        // in frames; 0: endless
    std::optional<engine::Vec> _heroPlace;  // where the entry ended
};
