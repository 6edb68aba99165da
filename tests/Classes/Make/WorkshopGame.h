#pragma once

#include <gtest/gtest.h>

#include <string>

#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/Classes/WholeGame.h"

// The whole game, with the steps that tests of the workshop share.
class WorkshopGame : public WholeGame
{
public:
    static constexpr char kAnvil[] = "makeAnimationDesk.png";
    static constexpr long kGold = 1'250'000;  // the veteran's

    using WholeGame::WholeGame;

    // From the slots through the lists, by these captions, to a recipe's page.
    void openRecipe(std::initializer_list<const char*> captions)
    {
        pick("作成できます");
        for (const char* caption : captions) {
            pick(caption);
        }
        waitFor(place::kIndividualItem);
    }

    // Opens the refining page of a weapon directly.
    void openRefining(int weaponId)
    {
        user().make.choice.kind = _ItemData::Weapon;
        user().make.choice.item = weaponId;
        goTo(place::kIndividualRefineItem);
    }

    // From the refining page to the beginning of the animation.
    void refine()
    {
        tap("ゴールドで精錬");
        tap("精錬する");
        waitFor(kAnvil);
    }

    // A picture once popups have opened; tall and short screens have a name each.
    void look(const std::string& name, int frames = 10)
    {
        step(frames);
        shot((beginning().tall ? "tall-" : "short-") + name);
    }

    void expectGold(long gold) const
    {
        EXPECT_EQ(user().me.gold, gold);
        EXPECT_EQ(record.gold(), gold);
    }
};

// For journeys that are played at both heights.
inline const auto kBothHeights = testing::Values(Start{}, Start{.tall = true});
inline std::string heightName(const testing::TestParamInfo<Start>& info)
{
    return info.param.tall ? "Tall" : "Short";
}
