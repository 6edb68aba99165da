#pragma once

#include "engine/Sprite.h"

class PartySlots;
class UserData;
struct PartyPowerQuery;

// The start check's panel with the selected party and the guest. `slots` watches the members'
// icons.

// For a run with one party: the members with their experience, the totals, and the guest's skill.
engine::Ref<engine::Sprite> createOnePartyView(const UserData& user, PartySlots& slots,
                                               const PartyPowerQuery& power);
// For a run with two parties: the members of both, and the button of the status popup.
engine::Ref<engine::Sprite> createTwoPartyView(const UserData& user, PartySlots& slots,
                                               engine::Call<> pushStatus);
