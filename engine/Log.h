#pragma once

namespace engine {

// Writes one line to the log, with printf formats that the compiler checks. From any thread.
[[gnu::format(printf, 1, 2)]] void log(const char* format, ...);

}  // namespace engine
