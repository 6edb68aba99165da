#pragma once

#include "Classes/MasterData/AvatarData.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "engine/Sprite.h"

inline constexpr unsigned kUsualAvatar = 1;  // the hero as he is

// The icon of an avatar, a guise of the player's hero. One that the device lacks is replaced by the
// usual avatar's, which comes with the application. Returns null for the number 0.
engine::Ref<engine::Sprite> createAvatarIcon(unsigned avatarId);
engine::Ref<ExLabel> createNameLabel(const _AvatarData& avatar);
