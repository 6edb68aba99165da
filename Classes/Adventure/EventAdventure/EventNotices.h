#pragma once

#include "GameLibs/Core/Sounds.h"
#include "engine/Call.h"

// The server's code for an event that has ended since its list was loaded.
inline constexpr char kEventEnded[] = "SERVER_RETURN_CODE_EVENT_DUNGEN_END_ERROR";

// Says that an event or one of its offers is over, with a Return button that calls `back`. The
// notice takes the place of a connecting popup, and so ends the wait.
void viewEventNotice(const char* textKey, engine::Call<> back,
                     const char* backSound = sound::kCancel);
