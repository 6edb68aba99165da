#pragma once

#include <string>

namespace engine {

// Writes one line to the log, with printf formats that the compiler checks. From any thread.
[[gnu::format(printf, 1, 2)]] void log(const char* format, ...);

// The same, once: the game has asked for a resource that nobody made. A headless run then fails.
void logMissing(const std::string& line);
bool isAnythingMissing();

}  // namespace engine
