#pragma once

#include <ctime>

namespace app {

// The calling thread's processor time so far, in milliseconds. Frames are measured in it: a
// headless run also waits for the server and for other threads, which a player's frames don't.
inline double threadMilliseconds()
{
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

}  // namespace app
