#pragma once

namespace standin {

// A line on the console about a problem, with printf formats. The
// same line comes only once.
[[gnu::format(printf, 1, 2)]] void log(const char* format, ...);

}  // namespace standin
