#pragma once

#include "GameLibs/Widgets/ExLabel.h"
#include "engine/Call.h"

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

// Updates the downloaded files for a screen that can't go on without them, and shows the progress
// in the shared popup. Then calls `done`.
void downloadBehindPopup(engine::Node& screen, engine::Call<> done);
