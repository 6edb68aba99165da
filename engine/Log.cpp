#include "engine/Log.h"

#include <cstdarg>
#include <cstdio>
#include <mutex>
#include <set>

namespace engine {

namespace {

std::mutex missingMutex;

// Never destroyed: threads may still log when the program ends.
std::set<std::string>& missing()
{
    static auto* const missing = new std::set<std::string>;
    return *missing;
}

}  // namespace

void log(const char* format, ...)
{
    std::va_list values;
    va_start(values, format);
    std::va_list again;
    va_copy(again, values);
    const int length = std::vsnprintf(nullptr, 0, format, values);
    va_end(values);
    if (length >= 0) {
        std::string line(static_cast<std::size_t>(length) + 1, '\n');
        std::vsnprintf(line.data(), line.size(), format, again);
        line.back() = '\n';
        std::fwrite(line.data(), 1, line.size(), stderr);  // one write, so that threads don't mix
    }
    va_end(again);
}

void logMissing(const std::string& line)
{
    const std::lock_guard lock(missingMutex);
    if (missing().insert(line).second) log("%s", line.c_str());
}

bool isAnythingMissing()
{
    const std::lock_guard lock(missingMutex);
    return !missing().empty();
}

}  // namespace engine
