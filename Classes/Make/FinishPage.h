#pragma once

#include "Classes/Make/MakeRules.h"
#include "Classes/MasterData/ItemData.h"
#include "engine/Call.h"
#include "engine/Node.h"

// The presentation of a collected product.

// The product's icon whirls down onto an empty popup frame over the darkened screen.
engine::Ref<engine::Node> createFinishAnimation(const _ItemData& product, engine::Call<> landed);
// Fills the popup's page that follows, with a flash, flying stars and a shine on the icon.
void fillFinishPage(engine::Node& page, const _ItemData& product, int count, WeaponPower bonus);
