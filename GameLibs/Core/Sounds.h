#pragma once

// Every sound effect, by its role.
namespace sound {

inline constexpr char kConfirm[] = "se01.wav";  // a decision that costs or changes something
inline constexpr char kCancel[] = "se02.wav";   // back, close, or refused
inline constexpr char kPress[] = "se03.wav";    // any other button or row
inline constexpr char kSwish[] = "se09.wav";
inline constexpr char kSplash[] = "se10.wav";
inline constexpr char kGameStart[] = "se42.wav";

}  // namespace sound

// Every tune, by where it plays. Sound.h plays them.
namespace music {

inline constexpr char kTitle[] = "bgm01_1.m4a";
inline constexpr char kHome[] = "bgm02.m4a";  // and on every screen without a tune of its own

}  // namespace music

// Plays an effect once, if the player has effects switched on.
void playSound(const char* effect);
