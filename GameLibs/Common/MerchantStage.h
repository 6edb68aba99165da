#pragma once

#include <string>

#include "GameLibs/Stage/ViewAnime.h"

// The merchant's stage, on the market's screens and in the summon of an event.

inline constexpr Background kMarketBackground{103};

// Sets background and headline. Hero and merchant walk in, unless they are on the stage already.
void showMarket(ViewAnime& stage, const std::string& headline);
// Shows the merchant's bust with the serif text of this key.
void greet(ViewAnime& stage, const char* serifKey);
