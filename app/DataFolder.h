#pragma once

#include <string>

#include "app/Options.h"

namespace app {

// Makes a folder the one for the game's own files: the one that the command line names, the
// template's or the server's in the user's home, or for a headless run a fresh one that goes with
// this object. It is this game's alone: of two that play on one account, each would overwrite what
// the other saves.
class DataFolder
{
public:
    explicit DataFolder(const Options& options);
    ~DataFolder();
    DataFolder(const DataFolder&) = delete;
    DataFolder& operator=(const DataFolder&) = delete;

    // Another game has the folder.
    bool isInUse() const { return _isInUse; }
    // Without it the game can't keep its account, and would never get past the first connection.
    bool isWritable() const { return _isWritable; }

private:
    std::string _fresh;
    int _lock = -1;  // the folder, open as long as this object lives
    bool _isInUse = false;
    bool _isWritable = false;
};

}  // namespace app
