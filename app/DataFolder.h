#pragma once

#include <string>

#include "app/Options.h"

namespace app {

// Makes a folder the one for the game's own files: the one that the command line names, the
// template's in the user's home, or for a headless run a fresh one that goes with this object.
class DataFolder
{
public:
    explicit DataFolder(const Options& options);
    ~DataFolder();
    DataFolder(const DataFolder&) = delete;
    DataFolder& operator=(const DataFolder&) = delete;

    // Without it the game can't keep its account, and would never get past the first connection.
    bool isWritable() const { return _isWritable; }

private:
    std::string _fresh;
    bool _isWritable;
};

}  // namespace app
