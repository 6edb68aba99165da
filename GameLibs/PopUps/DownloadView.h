#pragma once

#include "GameLibs/Widgets/ExLabel.h"

// The count of downloaded files, "3/20", centred on the "/". Shows nothing while there are no files
// to fetch.
class DownloadCount : public engine::Node
{
public:
    DownloadCount();
    void show(int done, int total);

private:
    ExLabelNumber* _done;
    ExLabelNumber* _total;
};

// Updates the downloaded files for a screen that can't begin without them, and shows the progress
// in the shared popup. Call once a frame until it returns true.
bool downloadBehindPopup();
