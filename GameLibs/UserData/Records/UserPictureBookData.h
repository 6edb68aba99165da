#pragma once

#include <map>
#include <vector>

#include "Classes/MasterData/DialogData.h"
#include "Classes/MasterData/DialogSubData.h"

// A reward for collecting. The server has mailed it; the picture book only announces it.
struct _PictureBookReward
{
    int milestone = 0;  // the number of monsters met
    int kind = 0;       // one of the defines USER_MAIL_DISTRIBUTION_TYPE_…
    long value = 0;     // the amount of money, or the id of another gift
};

// The choices that the picture book's screens pass on to each other.
struct _UserPictureBookData
{
    int selectKind = 0;     // the kind of item
    unsigned questKey = 0;  // the group of monsters
    unsigned selectId = 0;  // the id of the item or event
    int continentId = 0;
    int areaNo = 0;       // within the continent, from 1
    _DialogSubData talk;  // to be played again
    std::vector<_DialogData> talkLines;
    int viewCharacterKind = 0;  // the PictureBookUtility::Characters on the stage
    std::vector<_PictureBookReward> pendingRewards;

    // How far the lists are scrolled down, in points.
    float groupListDepth = 0;
    std::map<int, float> itemListDepths;  // by the kind of item
};
