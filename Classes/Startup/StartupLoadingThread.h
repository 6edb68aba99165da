#pragma once

#include <atomic>
#include <cstddef>

#include "GameLibs/Core/WorkerThread.h"

// Fetches all that the game needs before its first screen, beside the main thread: files, tables,
// the player's data, what is new; and what an adventure that was broken off goes on with.
class StartupLoadingThread : public Worker
{
public:
    void threadEnter() override;
    bool threadUpdate() override;

    // --- For the loading screen

    // How far the bar is to go.
    int percent() const { return _percent; }
    // While files come, DownloadResources tells more.
    bool isDownloading() const { return _step == 0; }
    // It takes longer, and characters can be shown meanwhile.
    bool canIntroduce() const { return _canIntroduce; }

private:
    std::atomic<std::size_t> _step = 0;
    std::atomic<int> _percent = 0;
    std::atomic<bool> _canIntroduce = false;
};
