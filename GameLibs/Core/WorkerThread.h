#pragma once

#include <memory>

#include "engine/Thread.h"

// A long piece of work that advances in small steps, such as the start-up load.
class WorkerThreadBaseEx
{
public:
    virtual ~WorkerThreadBaseEx() = default;

    virtual void threadEnter() {}
    // One step; true once the work is finished.
    virtual bool threadUpdate() = 0;
};

// Lets a worker take a step every 50 ms beside the main thread, so that the screen keeps moving.
// The destructor breaks the work off after the running step, and only then frees the worker.
class WorkerThreadEx
{
public:
    explicit WorkerThreadEx(std::unique_ptr<WorkerThreadBaseEx> worker);

    bool hasEnded() const { return _thread.hasEnded(); }

private:
    const std::unique_ptr<WorkerThreadBaseEx> _worker;
    engine::Thread _thread;
};
