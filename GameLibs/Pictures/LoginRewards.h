#pragma once

#include <string>

#include "engine/Sprite.h"

class MasterData;

// What logging in brings, on the stamp card and in the popups. The type is one of the defines
// USER_MAIL_DISTRIBUTION_TYPE_…, the value an amount of money or an id.
namespace LoginRewards {

// Nothing for medals, titles and what the game doesn't know.
engine::Ref<engine::Sprite> createIcon(int type, int value, const MasterData& master);
// "モンスター「こむすび」", or with the bare name.
std::string createNameSimple(int type, int value, const MasterData& master);
std::string createName(int type, int value, const MasterData& master);

}  // namespace LoginRewards
