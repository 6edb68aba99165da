#pragma once

#include "engine/Sprite.h"

class PartySlots;
class UserData;
struct PartyPowerQuery;

// The start check's panel with the selected party and the guest. `slots` watches the members'
// icons.

// One party: the members with their experience, the totals, and the guest's skill.
engine::Ref<engine::Sprite> createOnePartyView(const UserData& user, PartySlots& slots,
                                               const PartyPowerQuery& power);
// Main and sub party, and a button for their figures.
engine::Ref<engine::Sprite> createTwoPartyView(const UserData& user, PartySlots& slots,
                                               engine::Call<> pushStatus);
