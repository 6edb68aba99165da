#pragma once

#include <string>

#include "engine/Sprite.h"

class MasterData;

// What logging in brings, on the stamp card and in the popups. LoginSettings.h says what
// type and value mean.
namespace LoginRewards {

// Nothing for medals, titles and what the game doesn't know.
engine::Ref<engine::Sprite> createIcon(int type, int value, const MasterData& master);
// "モンスター「こむすび」", or with the bare name.
std::string createNameSimple(int type, int value, const MasterData& master);
std::string createName(int type, int value, const MasterData& master);

}  // namespace LoginRewards
