#pragma once

#include "Classes/Battle/Rules/Basics.h"

namespace battle {

// The scenes that the characters play during a battle, one at a time.
enum class Animation {
    None,

    // From stage to stage
    Entry,
    StageInit,
    EnemyBattleStart,
    BattleWin,
    DungeonClear,
    GameOver,
    Revival,

    // The fight
    BattleMain,
    BattleRestart,
    SpecialEnd,
    MemberChange,

    // The rush
    HitRepeatedlyAction,
    HitRepeatedlyActionWin,
    HitRepeatedlyActionLose,

    // Bosses
    BossInit,
    BossEncount,
    BossSpecial,
    BossSpecialEnd,
    BossDefeat,
};

// A scene to play, with the details that only the rules know.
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
