#pragma once

#include "GameLibs/Widgets/ScreenTools.h"

// The tint behind a message that keeps the player from the game.
inline constexpr engine::Color kNightTint{64, 64, 64};

// Adds the title's background, darkened, for the screens that stand in the title's place.
inline void addTitleBackground(engine::Node& screen, engine::Color tint)
{
    addPicture(screen, "t_Bg.png", {}, pivot::kBottomLeft)->setColor(tint);
}
