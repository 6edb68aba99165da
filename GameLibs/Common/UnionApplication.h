#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "GameLibs/PopUps/PopUpButton.h"
#include "engine/Call.h"

// Applying to another player for the union, after a run or from the union's search.

// Applies behind the connecting popup, and calls `done` once the sent applications are reloaded.
// After a refusal the server link's popup ends the wait instead.
void connectApplyFriend(const engine::Object* screen, std::uint32_t ownId,
                        std::function<void()> done);

// Says that the union has no room. The button Extension leads to the land's extensions; any other
// button calls `closed`.
void viewUnionFullPopUp(const std::vector<PopUpButton>& buttons, engine::Call<> closed = {});
