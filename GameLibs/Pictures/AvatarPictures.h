#pragma once

#include "Classes/MasterData/AvatarData.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "engine/Sprite.h"

// What the guises of the player's hero look like. The usual one comes with the application.
engine::Ref<engine::Sprite> createAvatarIcon(unsigned avatarId);
engine::Ref<ExLabel> createNameLabel(const _AvatarData& avatar);
