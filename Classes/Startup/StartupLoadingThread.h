#pragma once

#include <atomic>
#include <cstddef>

#include "GameLibs/Core/WorkerThread.h"

// Fetches all that the game needs before its first screen, beside the main thread: files, tables,
// the player's data, the game-wide data, and the tables that an interrupted adventure needs.
class StartupLoadingThread : public WorkerThreadBaseEx
{
public:
    // Begins the download, so that the loading screen never finds the progress of an earlier one.
    StartupLoadingThread();
    void threadEnter() override;
    bool threadUpdate() override;

    // --- For the loading screen

    // The percentage that the bar should reach.
    int percent() const { return _percent; }
    // True while files are downloaded; DownloadResources then has the detailed progress.
    bool isDownloading() const { return _step == 0; }
    // True when loading will take a while and characters can be shown meanwhile.
    bool canIntroduce() const { return _canIntroduce; }

private:
    std::atomic<std::size_t> _step = 0;
    std::atomic<int> _percent = 0;
    std::atomic<bool> _canIntroduce = false;
};
