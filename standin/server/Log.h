#pragma once

namespace standin {

// A line on the console, with printf formats.
[[gnu::format(printf, 1, 2)]] void log(const char* format, ...);

}  // namespace standin
