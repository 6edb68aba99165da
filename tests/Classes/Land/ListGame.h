#pragma once

#include <gtest/gtest.h>

#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/RowList.h"
#include "engine/Director.h"
#include "tests/Classes/WholeGame.h"

// The whole game, with the ways through the land's lists of monsters.
class ListGame : public WholeGame
{
public:
    using WholeGame::WholeGame;

    // Columns of the player's table "monsters".
    enum Column : std::size_t { kNumber = 1, kWeapon = 7, kGuard = 8, kFavorite = 11 };

    void openFromMenu(const std::string& key) { pick("icon" + key + ".png"); }
    // The return button lies in the corner, whether the screen's or an overlay's.
    void back()
    {
        step(6);  // it slides in
        tap(engine::Vec{30, 28});
    }

    // The list that the screen shows.
    RowList& list() const { return *findList(*engine::director().scene()); }
    // Scrolls the grid to a position, and returns that slot's middle in the window.
    engine::Vec slot(int position)
    {
        RowList& grid = list();
        const float depth = static_cast<float>(position / 5) * RowList::kRowHeight;
        grid.setDepth(depth);
        step();
        return grid.content()->toWindow({32 + 64 * static_cast<float>(position % 5),
                                         grid.content()->size().height - depth - 32});
    }
    // On the details page.
    void tapWeapon() { tap(nodes("monsterDetail.png").at(0)->toWindow({78, 140})); }
    void tapGuard() { tap(nodes("monsterDetail.png").at(0)->toWindow({234, 140})); }
    // In the party editor.
    engine::Vec partySlot(int index, bool isSub = false) const
    {
        constexpr float kX[] = {40, 104, 156, 208};
        return nodes("partyMemberBg.png").at(0)->toWindow({kX[index], isSub ? 46.0f : 147.0f});
    }

    // The server's record.
    long monster(unsigned uniqueId, Column column) const
    {
        return record.number("monsters", {kNumber, uniqueId}, column);
    }
    long member(int slotNumber, bool isSub = false) const
    {
        return record.number("parties", {0, slotNumber}, isSub ? 2 : 1);
    }

private:
    static RowList* findList(engine::Node& node)
    {
        if (auto* const list = dynamic_cast<RowList*>(&node)) return list;
        for (const auto& child : node.children()) {
            if (RowList* const list = findList(*child)) return list;
        }
        return nullptr;
    }
};
