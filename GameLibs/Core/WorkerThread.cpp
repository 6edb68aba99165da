#include "GameLibs/Core/WorkerThread.h"

namespace {

constexpr double kPauseSeconds = 0.05;  // between two steps

void work(WorkerThreadBaseEx& worker, engine::Thread& thread)
{
    if (thread.isToldToStop()) return;
    worker.threadEnter();
    while (!thread.isToldToStop() && !worker.threadUpdate()) {
        thread.pause(kPauseSeconds);
    }
}

}  // namespace

WorkerThreadEx::WorkerThreadEx(WorkerThreadBaseEx& worker)
    : _thread([&worker](engine::Thread& thread) { work(worker, thread); })
{
}
