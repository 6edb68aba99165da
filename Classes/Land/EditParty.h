#pragma once

#include "GameLibs/Common/PartySlots.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/SubScene.h"
#include "engine/Menu.h"

// The party editor: the eight slots of the selected party. A tap on a slot chooses its monster, a
// long press shows it. Buttons switch the party, show its figures and organise it automatically.
class EditParty : public SubScene
{
public:
    void init() override;

private:
    void partyViewInit();
    void addRow(bool isSub);
    void chooseSlot(PartySlots::Slot slot);
    void showMember(unsigned uniqueId);
    void pushPartyNumButton();
    void pushAutoOrganizeButton();
    void organize(PopUpButton pressed);
    void pushReturnButton();

    PartySlots* _slots = nullptr;
    engine::Sprite* _panel = nullptr;
};
