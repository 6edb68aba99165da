#pragma once

#include "engine/Menu.h"

struct TypePowerUp;

// Opens the popup with six figures for each row of the selected party. `withGuest` counts the
// adventure's guest too, and names the guest's skill below.
void viewPartyStatusPopup(bool withGuest = false, const TypePowerUp* powerUp = nullptr);

// Adds the button for that popup; `press` opens the popup.
engine::MenuItem* addPartyStatusButton(engine::Menu& menu, engine::Vec place, engine::Call<> press);
