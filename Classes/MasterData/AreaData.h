#pragma once

#include <string>
#include <vector>

#include "Classes/MasterData/Goods.h"

// A part of a continent, with the dungeons that lie there.
struct _AreaData
{
    // The values of `clearKind`: the dungeons that the player must clear to clear the area.
    static constexpr int kLastDungeon = 1;
    static constexpr int kEveryDungeon = 2;

    unsigned id = 0;
    int clearKind = 0;
    std::string name;
    unsigned finalDungeon = 0;
    std::vector<unsigned> dungeons;  // in the order in which they are shown
    int rankingId = 0;               // 0: none
    int seriesParent = 0;            // the event series that the area belongs to; 0: none
    int entryLimit = 0;              // how often the player may enter; 0: no limit
    int restrictionKind = 0;         // one of the defines MEMBER_RESTRICT_TYPE_…
    int restriction = 0;             // the tribe, number, rarity or level
    bool twoParties = false;
    int openType = 0;  // one of the defines AREA_OPEN_TYPE_…
    std::vector<Goods> openCost;
    int openSeconds = 0;  // how long the area stays open after the cost is paid
    int order = 0;        // the position in the list of events
    bool extra = false;   // listed on the events' extra tab
    bool detailRow = false;
};
