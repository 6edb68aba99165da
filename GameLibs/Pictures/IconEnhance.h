#pragma once

#include "GameLibs/Widgets/ExLabel.h"

// What is worth a word over a button of the menus, for as long as it is on.
namespace IconEnhance {

enum enhancePoint {
    StoneBuyBonus,
    CollaboGacha,
    SRTriple,
    VeryHotGacha,
    Event,
    Campaign,  // in an area where the player has been
    RefineUp
};

bool isIconEnhance(enhancePoint point);
engine::Ref<ExLabel> getIconEnhanceLabel(enhancePoint point);

}  // namespace IconEnhance
