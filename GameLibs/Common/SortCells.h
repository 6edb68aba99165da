#pragma once

#include "GameLibs/UserData/UserLand.h"
#include "engine/TableView.h"

// The rows of the menus in which the player sorts a list of monsters, and chooses which types it
// shows. The present order and the hidden types lie in the shade.
//
//     Ref<TableCell> tableCellAtIndex(TableView* table, int index) override
//     {
//         return tableCellAtIndexSort(*table, ListKind::Box, 6 - index);
//     }

// By UserLand::View::sort.
engine::Ref<engine::TableCell> tableCellAtIndexSort(engine::TableView& table, ListKind list,
                                                    int sort);
// The picture book has orders of its own, from 1.
engine::Ref<engine::TableCell> tableCellAtIndexSortPicture(engine::TableView& table, int sort);
// By UserLand::View::hidden; in the picture book 0 are those that the player hasn't met.
engine::Ref<engine::TableCell> tableCellAtIndexFilter(engine::TableView& table, ListKind list,
                                                      int type);
