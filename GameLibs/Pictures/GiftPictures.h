#pragma once

#include "engine/Sprite.h"

class MasterData;

// The icon of a mail's or present's content. `kind` is one of the defines
// USER_MAIL_DISTRIBUTION_TYPE_…. Returns null for an unknown kind.
engine::Ref<engine::Sprite> createGiftIcon(const MasterData& master, int kind, int id);
