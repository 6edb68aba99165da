#pragma once

#include <mutex>
#include <string>
#include <vector>

#include "GameLibs/Core/Fetcher.h"

// Keeps the files that aren't part of the installed application in step with the server's two
// lists. Files of the download list are fetched once; some are archives, which are unpacked. In the
// update list the order counts: from the first name that differs from the last time, everything is
// fetched again. The local files "download.txt" and "update.txt" record the saved names.
class DownloadResources
{
public:
    static DownloadResources& getInstance();

    // Advances the download by one step. Returns true once, when all files are up to date; the next
    // call starts over.
    bool checkComplete();
    // Starts over, even after an interrupted download, whose pending replies may never arrive.
    void loadAfresh();
    // Forgets which files have been saved, and deletes all pictures from the server, also those
    // that its lists don't name. The next download fetches all listed files again.
    static void forgetSaved();

    // The progress shown to the player. May be read from any thread.
    struct Progress
    {
        std::string text;
        int done = 0;
        int total = 0;  // files to fetch; 0 while a list is being fetched

        bool operator==(const Progress&) const = default;
    };
    Progress progress() const;

private:
    enum class Step { Start, DownloadList, Downloads, UpdateList, Updates };

    void beginStep();
    void requestList(const std::string& folder, const std::string& list);
    void sendRequestDownload();
    void sendRequestUpdate();
    void publishProgress();

    Step _step = Step::Start;
    std::vector<std::string> _listed;  // the names in the server's list of this step
    const engine::Ref<Fetcher> _fetcher = engine::make<Fetcher>();

    mutable std::mutex _mutex;  // guards _progress
    Progress _progress;
};
