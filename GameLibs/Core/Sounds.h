#pragma once

// Every sound effect, by its role.
namespace sound {

inline constexpr char kConfirm[] = "se01.wav";  // a decision that costs or changes something
inline constexpr char kCancel[] = "se02.wav";   // back, close, or refused
inline constexpr char kPress[] = "se03.wav";    // any other button or row
inline constexpr char kSwish[] = "se09.wav";
inline constexpr char kSplash[] = "se10.wav";
inline constexpr char kGameStart[] = "se42.wav";

// The adventure and its battles.
inline constexpr char kDeparture[] = "se05.wav";
inline constexpr char kStageBonus[] = "se43.wav";    // lightning strikes before the first stage
inline constexpr char kEnemyAppears[] = "se24.wav";  // the banner of a boss or a rare enemy
// An ordinary blow plays kHit, kHammer or kThump, at random.
inline constexpr char kHit[] = "se06.wav";
inline constexpr char kThump[] = "se08.wav";
inline constexpr char kHeavyHit[] = "se45.wav";
inline constexpr char kCharge[] = "se44.wav";
inline constexpr char kRush[] = "se40.wav";
inline constexpr char kBossSpecial[] = "se41.wav";
inline constexpr char kRevival[] = "se11.wav";
inline constexpr char kTimingPerfect[] = "se20.wav";
inline constexpr char kTimingGood[] = "se21.wav";
inline constexpr char kTimingMiss[] = "se22.wav";
inline constexpr char kMonsterLevelUp[] = "se26.wav";

// Presentations in any area.
inline constexpr char kBurst[] = "se12.wav";     // the hero's special lands, or a light bursts
inline constexpr char kWhirl[] = "se13.wav";     // the revival item or a soul flies
inline constexpr char kJackpot[] = "se23.wav";   // five perfect timings, or a slot's reel stops
inline constexpr char kSnapOpen[] = "se17.wav";  // a treasure box, or a slot's lever
inline constexpr char kSmoke[] = "se19.wav";
inline constexpr char kMagicCircle[] = "se33.wav";
inline constexpr char kTransform[] = "se32.wav";  // the base of a fusion or evolution lights up
inline constexpr char kRarityStar[] = "se39.wav";
inline constexpr char kSuccess[] = "se28.wav";
inline constexpr char kFailure[] = "se29.wav";
inline constexpr char kHammer[] = "se07.wav";   // one stroke
inline constexpr char kForging[] = "se16.wav";  // three strokes, as the making of an item begins
inline constexpr char kPetted[] = "se46.wav";   // a monster in the picture book enjoys being rubbed

}  // namespace sound

// Every tune, by where it plays. Sound.h plays them.
namespace music {

inline constexpr char kTitle[] = "bgm01_1.m4a";
inline constexpr char kHome[] = "bgm02.m4a";  // and on every screen without a tune of its own
inline constexpr char kFieldBattle[] = "bgm03.m4a";
inline constexpr char kCastleBattle[] = "bgm04.m4a";
inline constexpr char kHeroBattle[] = "bgm08.m4a";
inline constexpr char kBossBattle[] = "bgm09.m4a";
inline constexpr char kLargeBossBattle[] = "bgm10.m4a";
inline constexpr char kGameOver[] = "bgm06.m4a";
inline constexpr char kSummon[] = "bgm07.m4a";

// Jingles, which play once.
inline constexpr char kLevelUp[] = "jin01.m4a";
inline constexpr char kItemMade[] = "jin04.m4a";
inline constexpr char kEvolution[] = "jin07.m4a";
inline constexpr char kSummonedNormal[] = "jin10.m4a";
inline constexpr char kSummonedRare[] = "jin11.m4a";
inline constexpr char kSummonedHighRare[] = "jin12.m4a";
inline constexpr char kSummonedSuperRare[] = "jin13.m4a";  // and all that are rarer

}  // namespace music

// Plays an effect once, if the player has effects switched on.
void playSound(const char* effect);
