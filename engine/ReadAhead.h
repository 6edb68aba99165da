#pragma once

#include <string>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Pixels.h"

// Decodes picture files beside the main thread. All functions are called from the main thread.
namespace engine {

// Does nothing before there is a canvas: a game that nobody sees would never take the pixels.
void readAhead(const std::vector<std::string>& paths);
void allowReadAhead();
// The pixels that were read ahead, else those of the file; null when it is no picture.
Pixels readOrTake(const std::string& path);
// Drops the pixels that weren't taken, and those that are still to come.
void dropReadAhead();
// The same, and waits until no file is being read.
void endReadAhead();

// --- The frame in which a screen is built behind a mask: its pictures are only read then, and
// drawn from the next frame on.

// Tells that the next frame hides this area, in window points.
void hideArea(Rect area);
// For the canvas: whether a picture at `place` can wait, and in the end all that do.
bool canWait(const std::string& picture, Rect place);
std::vector<std::string> takeWaiting();

}  // namespace engine
