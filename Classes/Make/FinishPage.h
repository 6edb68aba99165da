#pragma once

#include "Classes/Make/MakeRules.h"
#include "Classes/MasterData/ItemData.h"
#include "engine/Call.h"
#include "engine/Node.h"

// How a collected product is presented.

// Its icon whirls down onto an empty popup frame over the darkened screen.
engine::Ref<engine::Node> createFinishAnimation(const _ItemData& product, engine::Call<> landed);
// The popup's page that follows, with a flash, flying stars and a shine on the icon.
engine::Ref<engine::Node> createFinishPage(const _ItemData& product, int count, WeaponPower bonus);
