#pragma once

#include "Classes/MasterData/AvatarData.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "engine/Sprite.h"

// The icon of an avatar, a guise of the player's hero. The icon of the usual avatar comes with the
// application.
engine::Ref<engine::Sprite> createAvatarIcon(unsigned avatarId);
engine::Ref<ExLabel> createNameLabel(const _AvatarData& avatar);
