#pragma once

#include <vector>

#include "GameLibs/UserData/Rules/PartyRules.h"
#include "GameLibs/UserData/UserLand.h"

// The orders of a list of monsters, as values of UserLand::View::sort. The larger value comes
// first. A new one also needs a text "SortNumber…", and room in kOrders (SortMenu.cpp);
// sortNumber() (SelectUtil.cpp) chooses what the icons show.
enum SortKind : int {
    kSortAcquired,
    kSortRarity,
    kSortLevel,
    kSortAttack,
    kSortDefence,
    kSortTotal,
    kSortPlus
};

namespace SelectUtil {

// The unique ids of the owned monsters whose type isn't hidden: party members first, and each of
// the two groups in the view's order. Ties stay in slot order, or in the order of acquisition.
std::vector<unsigned> sortMonster(const UserData& user, const UserLand::View& view,
                                  PartyScope first);

}  // namespace SelectUtil
