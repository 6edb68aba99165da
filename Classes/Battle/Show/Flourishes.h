#pragma once

#include "GameLibs/Widgets/Bands.h"
#include "engine/Node.h"

// What the large words of the battle and of its results have in common.

// The battle's view, in the stage's places.
inline constexpr engine::Rect kBattleView{-160, -kTallStageHeight / 2, 320, kTallStageHeight};

// For a title anchored at its foot: it falls to `place` within a second, is squashed flat and
// springs back.
engine::Action dropAndSquash(engine::Vec place);

// Sparkles that come and go at random within `area` of the parent, until the node is removed.
engine::Ref<engine::Node> createShine(engine::Rect area, int sparkles = 1);

// A white flash over `area` of the parent, which removes itself.
engine::Ref<engine::Node> createFlash(engine::Rect area, float inSeconds, float staySeconds,
                                      float outSeconds, float delaySeconds = 0);
