#pragma once

#include <string>

#include "GameLibs/Stage/ViewAnime.h"

inline constexpr Background kMarketBackground{103};

// Sets the stage for a screen of the market: background and headline. Hero and merchant walk in,
// unless they have on an earlier screen.
void showMarket(ViewAnime& stage, const std::string& headline);
// The merchant's bust says the line with this key.
void greet(ViewAnime& stage, const char* serifKey);
