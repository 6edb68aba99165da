#pragma once

#include <functional>

class UserData;
struct SettingTables;

// Fixes the actions of a battle's buttons, six for each party that fights: the first button, those
// of the four members, and the guest's. `draw(low, high)` returns a random number, ends included.
// The device saves the result, so that a resumed battle has the same buttons.
void setTouchAction(UserData& user, const SettingTables& settings,
                    const std::function<int(int, int)>& draw);
