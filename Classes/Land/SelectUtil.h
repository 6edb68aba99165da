#pragma once

#include "engine/Call.h"
#include "engine/Sprite.h"

// One monster in the lists: its icon in the grid, and its popup.
namespace SelectUtil {

// The marks on an icon that differ from list to list.
struct Marks
{
    bool selected = false;       // shows the label of a party member
    const char* mask = nullptr;  // darkens a monster that can't be chosen, or is picked already
    bool steady = false;         // the label doesn't blink
    bool steadyCrown = false;    // nor does a completed quest's mark over the padlock
    int pickNumber = 0;          // from 1; 0: not picked
};

// An owned monster's icon with its rarity, padlock, quest mark, and the number that the list is
// sorted by.
engine::Ref<engine::Sprite> iconPut(unsigned uniqueId, int sortKind, const Marks& marks);
engine::Ref<engine::Sprite> createEmptyIcon(bool isBeyondBox);

// Fills the shared popup with a monster's figures and a button to its details, which closes the
// popup and calls `detail`. The caller adds the buttons below.
void viewMonsterDetailPopup(unsigned uniqueId, engine::Call<> detail);

}  // namespace SelectUtil
