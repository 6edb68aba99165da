#pragma once

namespace battle {

// The states of a battle. The Fight runs the states for which isFighting() holds, and the
// BattleScene all others.
enum class State {
    Entry,
    StageInit,
    BattleStart,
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
    Special,  // the hero's special, an ultimate skill, or an enemy's action
    Retire,
    ResultWait,
    HitRepeatedlyAction,
    EventEntryDialog,
    MemberChange,
};

constexpr bool isFighting(State state)
{
    using enum State;
    return state == BattleRestart || state == BattleMain || state == SpecialEnd ||
           state == BossSpecial || state == Special || state == HitRepeatedlyAction ||
           state == MemberChange;
}

}  // namespace battle
