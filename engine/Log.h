#pragma once

#include <functional>
#include <string>
#include <vector>

// The log, a line at a time, with printf formats that the compiler checks. From any thread.
namespace engine {

// Logs ordinary activity. Printed only while the log is verbose.
[[gnu::format(printf, 1, 2)]] void log(const char* format, ...);
// Something has gone wrong. Always printed.
[[gnu::format(printf, 1, 2)]] void warn(const char* format, ...);

// The log is verbose until told otherwise.
void setVerbose(bool verbose);
// The listener gets every line, printed or not. An empty function ends that.
void listenToLog(std::function<void(const std::string&)> listener);

// Warns once that the game has asked for a resource that nobody made. A headless run then fails.
void logMissing(const std::string& line);
// Returns those warnings, and forgets them.
std::vector<std::string> takeMissing();

}  // namespace engine
