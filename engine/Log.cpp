#include "engine/Log.h"

#include <algorithm>
#include <cstdarg>
#include <cstdio>
#include <mutex>
#include <utility>

namespace engine {

namespace {

struct Log
{
    std::mutex mutex;
    bool verbose = true;
    std::function<void(const std::string&)> listener;
    std::vector<std::string> missing;
};

// Never destroyed: threads may still log when the program ends.
Log& theLog()
{
    static auto* const log = new Log;
    return *log;
}

// Some lines quote the server, and a terminal obeys control characters. Those of ASCII become "?",
// and the further ones of UTF-8, from c2 80 to c2 9f, become "¿".
void replaceControls(std::string& line)
{
    char before = 0;
    for (char& character : line) {
        const auto code = static_cast<unsigned char>(character);
        const bool isInAscii = (code < ' ' && code != '\n' && code != '\t') || code == 0x7f;
        const bool isBeyond = before == '\xc2' && code >= 0x80 && code < 0xa0;
        before = character;
        if (isInAscii) character = '?';
        if (isBeyond) character = '\xbf';
    }
}

void writeLine(bool isWarning, const char* format, std::va_list values)
{
    Log& log = theLog();
    const std::lock_guard lock(log.mutex);
    const bool prints = isWarning || log.verbose;
    if (!prints && !log.listener) return;
    std::va_list again;
    va_copy(again, values);
    std::string line(std::max(std::vsnprintf(nullptr, 0, format, values), 0), ' ');
    std::vsnprintf(line.data(), line.size() + 1, format, again);
    va_end(again);
    replaceControls(line);
    if (log.listener) log.listener(line);
    if (prints) std::fputs((line + '\n').c_str(), stderr);
}

}  // namespace

void log(const char* format, ...)
{
    std::va_list values;
    va_start(values, format);
    writeLine(false, format, values);
    va_end(values);
}

void warn(const char* format, ...)
{
    std::va_list values;
    va_start(values, format);
    writeLine(true, format, values);
    va_end(values);
}

void setVerbose(bool verbose)
{
    const std::lock_guard lock(theLog().mutex);
    theLog().verbose = verbose;
}

void listenToLog(std::function<void(const std::string&)> listener)
{
    const std::lock_guard lock(theLog().mutex);
    theLog().listener = std::move(listener);
}

void logMissing(const std::string& line)
{
    {
        const std::lock_guard lock(theLog().mutex);
        std::vector<std::string>& missing = theLog().missing;
        if (std::ranges::count(missing, line) > 0) return;
        missing.push_back(line);
    }
    warn("%s", line.c_str());
}

std::vector<std::string> takeMissing()
{
    const std::lock_guard lock(theLog().mutex);
    return std::exchange(theLog().missing, {});
}

}  // namespace engine
