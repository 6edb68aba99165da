#pragma once

#include <string>

#include "engine/Sprite.h"

class MasterData;

// The icons and names of log-in rewards, for the stamp card and the popups. LoginSettings.h
// explains type and value.
namespace LoginRewards {

// Returns null for medals, titles and unknown types.
engine::Ref<engine::Sprite> createIcon(int type, int value, const MasterData& master);
// "モンスター「こむすび」" for a monster or an avatar; otherwise like createName().
std::string createNameSimple(int type, int value, const MasterData& master);
std::string createName(int type, int value, const MasterData& master);

}  // namespace LoginRewards
