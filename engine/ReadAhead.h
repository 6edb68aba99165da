#pragma once

#include <string>
#include <vector>

#include "engine/Pixels.h"

// Decodes picture files beside the main thread. All functions are called from the main thread.
namespace engine {

void readAhead(const std::vector<std::string>& paths);
// The pixels that were read ahead, else those of the file; null when it is no picture.
Pixels readOrTake(const std::string& path);
// Waits until no file is being read, and drops the pixels that weren't taken.
void endReadAhead();

}  // namespace engine
