#pragma once

#include <functional>

#include "GameLibs/Stage/CharacterStage.h"
#include "GameLibs/UserData/Rules/Power.h"
#include "engine/Menu.h"

// The button in the upper right corner of the party editor and the start check, and the list of the
// five parties that it opens. While the list is open, the screen and the footer get no touches.
struct PartyListButton
{
    engine::Call<> chosen;       // after selectParty(): the screen shows the new party
    PartyPowerQuery power = {};  // how the totals are counted; its `powerUp` must stay valid
    bool marksTopLevel = false;  // see viewIcon()
    std::function<bool()> canOpen = {};
};
// Returns the button's menu.
engine::Menu* addPartyListButton(engine::Node& screen, CharacterStage& stage,
                                 PartyListButton button);

// Adds "攻撃：12,345". `place` lies between the caption and the number.
void addPartyTotal(engine::Node& panel, const char* captionKey, int total, engine::Vec place);

// Makes party 0 to 4 the selected one, here and on the server. Members that differ run off the
// stage, and the new ones come in.
void selectParty(CharacterStage& stage, int party);
