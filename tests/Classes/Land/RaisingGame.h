#pragma once

#include <gtest/gtest.h>

#include "Classes/Land/MonsterListScreen.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "tests/Classes/Land/ListGame.h"

// The whole game, with the ways through the screens that change a monster.
class RaisingGame : public ListGame
{
public:
    // The recipes for evolutions that these tests know. The world may have more.
    explicit RaisingGame(const Start& start = {}) : ListGame(start)
    {
        world.change("master/13", [](standin::Table& recipes) {
            std::erase_if(recipes,
                          [](const standin::Row& recipe) { return std::stoi(recipe[0]) > 19; });
        });
    }

    // Taps a monster in the list that is shown.
    void tapMonster(unsigned uniqueId)
    {
        const auto& listed = static_cast<MonsterListScreen*>(list().parent())->listed();
        ASSERT_EQ(std::ranges::count(listed, uniqueId), 1);
        tap(slot(static_cast<int>(std::ranges::find(listed, uniqueId) - listed.begin())));
    }
    // The same in that list, and confirms the popup.
    void choose(Place listScreen, unsigned uniqueId)
    {
        waitFor(listScreen);
        step(8);  // the last popup closes
        tapMonster(uniqueId);
        tap("決定");
    }
    // Opens the fusion screen with a base and one material.
    void chooseFusion(unsigned base, unsigned material)
    {
        tap("閉じる");  // the explanation
        settle();
        tap(find("composeFrame1.png"));
        choose(place::kSelectBase, base);
        waitFor(place::kCompose);
        tap("characterIconEmpty.png");
        waitFor(place::kSelectCompose);
        tapMonster(material);
        look("fusion-materials-" + std::to_string(base));
        tap("OK");
        waitFor(place::kCompose);
    }
};
