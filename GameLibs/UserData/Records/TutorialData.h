#pragma once

#include <array>
#include <bitset>
#include <cstddef>
#include <string>

#include "GameLibs/Core/CPPMyStd.h"

// How far the player has come in learning the game. The server keeps the sets as base-2 digits.
struct TutorialData
{
    // The bits of biginnerFlg. Each ends an offer for beginners.
    enum BeginnerFlag { SuperRareDrawn, StoneBonusTold, PackBought };

    // The values of tutorialNum: the lesson that comes next. kDone follows the last one.
    enum Step { Naming, Parties, Battles, Stones, Land, Workshop, Market };
    // The lessons that come at the first visit of their screen, as the server numbers them.
    enum SideLesson { Refinery = 1, Fusion, Specials, PointTrade };

    static constexpr int kDone = 7;
    bool isDone() const { return tutorialNum >= kDone; }
    bool hasSeen(SideLesson lesson) const { return tutorialFlg[lesson - 1]; }
    // The achieved panel missions as the server keeps them. No screen sends them.
    std::string getTutorialFlgAllMission() const
    {
        return CPPMyStd::int10ToString2(static_cast<int>(tutorialFlgMission.to_ulong()));
    }

    int tutorialNum = 0;                // a Step, or kDone
    std::bitset<32> tutorialFlg;        // the side lessons that were shown
    std::bitset<9> tutorialFlgMission;  // the achieved panel missions
    std::bitset<32> biginnerFlg;        // the beginner's offers that were used or announced

    // True when the tutorial has opened this footer button, 1 to 5.
    bool opensFooterButton(int button) const
    {
        constexpr std::array<int, 5> kFirstLesson = {Parties, Parties, Land, kDone, Market};
        return tutorialNum >= kFirstLesson.at(static_cast<std::size_t>(button - 1));
    }
};
