#pragma once

#include "engine/Call.h"

class UserData;
struct _GuestUserData;

// The popups of the result screens. Their button reads "Next" when `more` popups follow, and
// "Return" on the last one.

// Lists the gains of the player's levels since the entry.
void viewUserLvUpPopUp(const UserData& user, bool more, engine::Call<> pressed);
// Shows a member's new level, but the attack and defence of `levelAtEntry`; each with its growth.
void viewMonsterLvUp(const UserData& user, unsigned uniqueId, int levelAtEntry, bool more,
                     engine::Call<> pressed);

// Offers to ask the guest into the union. `answered` gets true for Apply.
void viewUnionApplyPopUp(const UserData& user, const _GuestUserData& guest,
                         engine::Call<bool> answered);
