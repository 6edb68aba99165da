#pragma once

#include "engine/Sprite.h"

class MasterData;

// What a mail or a present brings: its kind is one of the defines USER_MAIL_DISTRIBUTION_TYPE_….
// Nothing for a kind that the game doesn't know.
engine::Ref<engine::Sprite> createGiftIcon(const MasterData& master, int kind, int id);
