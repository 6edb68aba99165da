#pragma once

#include <functional>

#include "engine/Ref.h"

// Reloads what the picture book shows, behind the connecting popup: the monsters and the equipment
// ever obtained, the new collection rewards, all events with their talks, and the mail, where the
// rewards have arrived. `done` is called as the popup closes.
void pictureBookConnect(const engine::Object* screen, std::function<void()> done);
