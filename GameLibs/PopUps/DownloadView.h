#pragma once

#include "GameLibs/Widgets/ExLabel.h"

// How many files have come: "3/20", around the "/". Nothing while there are none to come.
class DownloadCount : public engine::Node
{
public:
    DownloadCount();
    void show(int done, int total);

private:
    ExLabelNumber* _done;
    ExLabelNumber* _total;
};

// Brings the downloaded files up to date for a screen that can't begin without them, and shows in
// the shared popup how far that is. Once a frame, until it answers true.
bool downloadBehindPopup();
