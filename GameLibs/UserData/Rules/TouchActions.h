#pragma once

#include <functional>

class UserData;
struct SettingTables;

// Fixes the actions of a battle's buttons, six for each party that fights: the first button, those
// of the four members, and the guest's. `draw(low, high)` returns a random number, ends included.
// The device saves what has been drawn, so that a resumed battle has the same actions at the same
// costs. Only the charges of the hero and the guest lose their discount then, as is intended.
void setTouchAction(UserData& user, const SettingTables& settings,
                    const std::function<int(int, int)>& draw);
