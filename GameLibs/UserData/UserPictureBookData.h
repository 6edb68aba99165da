#pragma once

#include <map>
#include <vector>

struct _PictureBookReward
{
    int milestone = 0;
    int kind = 0;
    long value = 0;
};

// Where the player is in the picture book.
struct _UserPictureBookData
{
    int selectKind = 0;
    int questKey = 0;
    int selectId = 0;
    int continentId = 0;
    int areaNo = 0;
    int eventOrigin = 0;  // 0 none, 1 the event list, 2 a stage of a series
    int eventKey = 0;
    int viewCharacterKind = 0;
    bool questReplay = false;
    int questLineIndex = 0;
    std::vector<_PictureBookReward> pendingRewards;
    int checkCount = 0;

    // How far lists were scrolled, once they were
    std::map<int, float> listOffsets;
    std::map<unsigned, float> groupOffsets;
    std::map<int, float> itemListOffsets;
};
