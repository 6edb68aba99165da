#pragma once

#include "Classes/Land/MonsterListScreen.h"

// Chooses the monster for the slot UserLand::partyPlace of the selected party, or empties the slot.
class SelectParty : public MonsterListScreen
{
public:
    SelectParty();

    void init() override;

private:
    void viewSelectMonster(unsigned uniqueId) override;
    void takeOverGrid() override { scrollTakeOver(&grid(), _user.land.partyScroll); }
    SelectUtil::Marks marksOf(unsigned uniqueId) const override;
    void pushReturnButton() override;

    bool isLeaderSlot() const { return _user.land.partyPlace == 0 && !_user.land.partySecondRow; }
    void pushRemoveButton();
    void fillSlot(unsigned uniqueId);
};
