#include "engine/Log.h"

#include <cstdarg>
#include <cstdio>
#include <string>

namespace engine {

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

}  // namespace engine
