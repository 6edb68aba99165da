#pragma once

namespace standin {

// Prints a line about a problem, with printf formats. The same line is printed only once.
[[gnu::format(printf, 1, 2)]] void log(const char* format, ...);

}  // namespace standin
