#include "standin/server/Log.h"

#include <cstdarg>
#include <cstdio>
#include <mutex>
#include <set>
#include <string>

namespace standin {

void log(const char* format, ...)
{
    char line[1000];
    std::va_list values;
    va_start(values, format);
    std::vsnprintf(line, sizeof line, format, values);
    va_end(values);

    static std::mutex mutex;
    static std::set<std::string> said;
    const std::lock_guard lock(mutex);
    if (said.insert(line).second) std::fprintf(stderr, "[server] %s\n", line);
}

}  // namespace standin
