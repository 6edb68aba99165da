#pragma once

#include <string>
#include <vector>

#include "Classes/MasterData/Goods.h"

// A part of a continent, with the dungeons that lie there.
struct _AreaData
{
    unsigned id = 0;
    // The ways in which an area is cleared.
    static constexpr int kLastDungeon = 1;
    static constexpr int kEveryDungeon = 2;
    int clearKind = 0;
    std::string name;
    std::string text;
    unsigned finalDungeon = 0;
    std::vector<unsigned> dungeons;  // in the order in which they are shown
    int rankingId = 0;
    int eventId = 0;
    int entryLimit = 0;  // 0: none
    int column9 = 0;
    int restrictionKind = 0;  // one of the defines MEMBER_RESTRICT_TYPE_…
    int restriction = 0;      // the tribe, number, rarity or level
    bool twoParties = false;
    int column13 = 0;
    int openType = 0;  // one of the defines AREA_OPEN_TYPE_…
    std::vector<Goods> openCost;
    int openSeconds = 0;
    int order = 0;       // among the events
    bool extra = false;  // on the events' second page
    bool detailRow = false;
};
