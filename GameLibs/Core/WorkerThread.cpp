#include "GameLibs/Core/WorkerThread.h"

namespace {

constexpr double kPause = 0.05;  // seconds

void work(Worker& worker, engine::Thread& thread)
{
    if (thread.isToldToStop()) return;
    worker.threadEnter();
    while (!thread.isToldToStop() && !worker.threadUpdate()) {
        thread.pause(kPause);
    }
    if (!thread.isToldToStop()) worker.threadExit();
}

}  // namespace

WorkerThreadEx::WorkerThreadEx(std::unique_ptr<Worker> worker)
    : _worker(std::move(worker)),
      _thread([this](engine::Thread& thread) { work(*_worker, thread); })
{
}
