#pragma once

#include "engine/Menu.h"

class UserData;
class ViewAnime;

// The layout that the three result screens share.

// The middle of the room between the stage and the Next button.
engine::Vec resultPanelPlace();

engine::MenuItem* addNextButton(engine::Node& screen, engine::Call<> press);
// Puts the hero and the first party on the stage, in a row.
void addResultParty(ViewAnime& stage, const UserData& user);
