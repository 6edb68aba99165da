#include "standin/server/Log.h"

#include <cstdarg>
#include <cstdio>

namespace standin {

void log(const char* format, ...)
{
    char line[1000];
    std::va_list values;
    va_start(values, format);
    std::vsnprintf(line, sizeof line, format, values);
    va_end(values);
    std::fprintf(stderr, "[server] %s\n", line);
}

}  // namespace standin
