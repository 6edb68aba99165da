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

WorkerThreadEx::WorkerThreadEx(std::unique_ptr<WorkerThreadBaseEx> worker)
    : _worker(std::move(worker)),
      _thread([this](engine::Thread& thread) { work(*_worker, thread); })
{
}
