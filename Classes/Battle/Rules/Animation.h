#pragma once

#include "Classes/Battle/Rules/Basics.h"

namespace battle {

// The scenes that the characters play during a battle, one at a time.
enum class Animation {
    None = -1,
    Entry,
    StageInit,
    EnemyBattleStart,
    BattleRestart,
    BattleMain,
    BattleWin,
    GameOver,
    Revival,
    BossEncount,
    BossBattleStart,
    BossBattleDialog,
    DungeonClear,
    SpecialEnd,
    BossSpecial,
    Special,
    Retire,
    ResultWait,
    HitRepeatedlyAction,
    BossInit,
    BossSpecialEnd,
    BossDefeat,
    HitRepeatedlyActionWin,
    HitRepeatedlyActionLose,
    BattleMainDragon,
    BattleMainGolem,
    BattleMainVajura,
    BattleMainFernand,
    MemberChange,
};

// A scene to play, with what only the rules know about it.
struct Cue
{
    Animation scene = Animation::None;
    // SpecialEnd, BattleWin: the bean has felled the enemy. BossSpecialEnd: the party has fallen.
    bool down = false;
    bool guarded = false;  // BossSpecialEnd: the party has dodged
    int attacker = 0;      // BossSpecial, BossSpecialEnd: the boss's slot
    int specialType = 0;   // BossSpecial, BossSpecialEnd: 0 to 13
    Members skipped{};     // MemberChange: the members of the new party that are blown away
};

}  // namespace battle
