#pragma once

#include "GameLibs/Widgets/Bands.h"
#include "engine/Node.h"

// Motions and lights that the banners of the battle and of its results share.

// The battle's view, in the stage's places.
inline constexpr engine::Rect kBattleView{-160, -kTallStageHeight / 2, 320, kTallStageHeight};

// The size of the window's part below the battle's view.
engine::Size belowBattleView();

// A title that is anchored at its foot falls to `place` within a second, is squashed flat and
// springs back.
engine::Action dropAndSquash(engine::Vec place);

// Sparkles that come and go at random within `area` of the parent, until the node is removed.
engine::Ref<engine::Node> createShine(engine::Rect area, int sparkles = 1);

// A white flash over `area` of the parent, which removes itself.
engine::Ref<engine::Node> createFlash(engine::Rect area, float inSeconds, float staySeconds,
                                      float outSeconds, float delaySeconds = 0);
