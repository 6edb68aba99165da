#pragma once

#include "Classes/Battle/Rules/Field.h"

// The six buttons. A tap attacks or throws a drink, and holding charges an ultimate skill or the
// hero's special. Both are paid from the gauge.
namespace battle {

// The product of a party's gauge states of one kind.
float getGageStateBase(const Field& field, _GageState::Kind kind, int party);
float getGageState(const Field& field, _GageState::Kind kind);
bool getGageStateCheck(const Field& field, _GageState::Kind kind);
// Whether the fighting party has a gauge state on its costs or cool times.
bool chargeBonus(const Field& field);
// A cost under the gauge states of the fighting party, in gauge points.
int priceOf(const Field& field, int cost);

// Once a step: which buttons are ready, ageing of ailments, cooling.
void buttonUpdate(Field& field);

// A finger leaves the button. Unless the button has charged for more than `tapLimit` steps, that is
// a tap.
void releaseButton(Field& field, int member, int tapLimit);

// The steps for which the button must be held.
int chargeNeed(const Field& field, int member);
// Once a step while the button is held. Returns true when its charge is full and has been paid.
bool chargeUpdate(Field& field, int member);
// Whether the button asks to be held. It does so even while an effect makes everything free, when
// chargeUpdate() charges nothing.
bool invitesLongPush(const Field& field, int member);

}  // namespace battle
