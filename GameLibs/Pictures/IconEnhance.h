#pragma once

#include "GameLibs/Widgets/ExLabel.h"

// The labels over menu buttons that advertise a campaign while it runs.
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

// True while the campaign runs.
bool isIconEnhance(enhancePoint point);
engine::Ref<ExLabel> getIconEnhanceLabel(enhancePoint point);

}  // namespace IconEnhance
